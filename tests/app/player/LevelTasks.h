#pragma once

#include <glm/vec2.hpp>
#include <set>
#include <vector>

#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace quib {

class CellElement;

/// What there is to do in a level: where to go, and whom to hit. Players see it in the objectives and on the
/// field; this reads it from the links between the elements.
struct LevelTasks {
    /// What the active objectives needed for victory demand. If none of them has a visible target: all
    /// enemies, or the exits if there are none.
    static LevelTasks OfLevel();
    /// What toggles this element, such as the switches of a door.
    static LevelTasks For(const CellElement& element);

    bool IsEmpty() const { return places.empty() && targets.empty(); }

    std::vector<glm::ivec2> places;
    std::vector<Ref<CellElement>> targets;

private:
    bool isForGood = true;  // once done, it stays done

    void Add(const CellElement& element, std::set<const CellElement*>& known);
    void AddTarget(CellElement& target);
    void AddSender(CellElement& sender, std::set<const CellElement*>& known);
    void AddEverybody();
    void AddExits();
};

}  // namespace quib
