#pragma once

namespace engine {}

/// Lets the game use the engine's names without their namespace: Component, Ref, Routine.
namespace quib {
using namespace engine;
}
