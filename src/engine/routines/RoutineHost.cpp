/*
 * Stops a host's routines one by one, each time the first, until none is left.
 */
#include "engine/routines/RoutineHost.h"

#include "engine/routines/StartedRoutine.h"

namespace engine {

void RoutineHost::StopRoutines() {
    while (firstRoutine)
        firstRoutine->Stop();
}

}  // namespace engine
