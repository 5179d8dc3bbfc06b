#pragma once

#include <glm/vec2.hpp>
#include <set>
#include <vector>

#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace quib {

class CellElement;

/// What there is to do in a level: where somebody has to go, and who has to be struck. Players read it in the
/// list of objectives and see it on the field; this reads it from the links between them.
struct Errands {
    /// What all objectives want that are active and needed to win. If they want nothing that can be seen, it
    /// is everybody who is against the heroes; if there is nobody, the exits.
    static Errands OfLevel();
    /// What changes this one, also back: the switches of a door.
    static Errands For(const CellElement& element);

    bool IsEmpty() const { return places.empty() && targets.empty(); }

    std::vector<glm::ivec2> places;
    std::vector<Ref<CellElement>> targets;

private:
    bool isForGood = true;  // what is done needn't be done again

    void Add(const CellElement& element, std::set<const CellElement*>& known);
    void AddTarget(CellElement& target);
    void AddSender(CellElement& sender, std::set<const CellElement*>& known);
    void AddEverybody();
    void AddExits();
};

}  // namespace quib
