#pragma once

#include <string>

#include "engine/references/Destroyable.h"

namespace engine {

class StartedRoutine;

/// Owns routines, which end with it. Every component is one.
class RoutineHost : public Destroyable {
public:
    virtual bool CanRun() const = 0;
    void StopRoutines();

    /// For the log, when one of its routines throws.
    virtual std::string PlaceInTree() const = 0;

private:
    friend class StartedRoutine;

    StartedRoutine* firstRoutine = nullptr;
};

}  // namespace engine
