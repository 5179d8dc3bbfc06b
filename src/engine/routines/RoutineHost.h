#pragma once

#include <string>

#include "engine/references/Mortal.h"

namespace engine {

class StartedRoutine;

/// Whose routines end with him: a component.
class RoutineHost : public Mortal {
public:
    virtual bool CanRun() const = 0;
    void StopRoutines();

    /// For the log, when one of his routines throws.
    virtual std::string PlaceInTree() const = 0;

private:
    friend class StartedRoutine;

    StartedRoutine* firstRoutine = nullptr;
};

}  // namespace engine
