#pragma once

#include <string>

#include "engine/fields/Field.h"

namespace engine {

class InputAction;

/// A field that names an action by file, map and name: "input/actions.json/Battle/endTurn".
struct ActionReference {
    bool IsAssigned() const { return !path.empty(); }
    /// Null if nothing is assigned, or if there is no such action.
    InputAction* Resolve() const;

    bool operator==(const ActionReference&) const = default;

    std::string path;
};

/// Files write it as a text.
inline void VisitValue(ActionReference& value, FieldVisitor& visitor) {
    visitor.Visit(value.path);
}

}  // namespace engine
