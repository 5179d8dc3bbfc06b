#pragma once

namespace quib {

class TweenAccessors;

/// Registers what can be tweened in the engine's own classes. The game adds the properties of its classes
/// with Animate::EnableAccess.
void EnableEngineProperties(TweenAccessors& access);

}  // namespace quib
