#pragma once

namespace quib {

class TweenAccess;

/// What can be tweened of the engine's own classes. The game adds the properties of its classes with
/// Animate::EnableAccess.
void EnableEngineProperties(TweenAccess& access);

}  // namespace quib
