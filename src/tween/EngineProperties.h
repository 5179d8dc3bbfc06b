#pragma once

namespace quib {

class TweenAccess;

/// Registers what can be tweened in the engine's own classes. The game adds the properties of its classes
/// with Animate::EnableAccess.
void EnableEngineProperties(TweenAccess& access);

}  // namespace quib
