/*
 * Ends a movement once: later calls are ignored, whatever result they pass.
 */
#include "input/camera/CameraMovement.h"

#include "core/events/Invoke.h"

namespace quib {

void CameraMovement::EndMovement(bool completed) {
    if (std::exchange(hasEnded, true)) return;
    InvokeWithCatch(OnMovementEnd, completed);
}

}  // namespace quib
