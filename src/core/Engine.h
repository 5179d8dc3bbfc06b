#pragma once

namespace engine {}

/// The game speaks of the engine's things without their namespace: Component, Ref, Routine.
namespace quib {
using namespace engine;
}
