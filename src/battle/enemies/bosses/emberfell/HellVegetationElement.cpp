/*
 * Keeps a bed of plants as a tree below its root and lets it spread, bloom or die when the enemy
 * phase begins. Connect links a plant and puts it in a queue that the whole level shares;
 * ExecuteFloodConnect empties the queue and passes the link on to loose neighbours, so queueing
 * has to come first. PhaseChanged then relies on these links: a fallen root leads to Wither, a
 * lost parent to Disconnect, and otherwise the plant grows.
 */
#include "battle/enemies/bosses/emberfell/HellVegetationElement.h"

#include <algorithm>
#include <deque>

#include "battle/grid/LevelPart.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/field/Holds.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/traversal/GridAreas.h"
#include "core/random/Picks.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_COMPONENT(HellVegetationElement)

// Roots.

namespace {

/// Newly connected plants, whose neighbours are next.
class FloodConnection : public LevelPart {
public:
    // First in, first out, so the flood advances one depth at a time from all queued roots. A
    // plant two steps from one root and four from another is reached by the nearer one first.
    std::deque<Ref<HellVegetationElement>> queue;

protected:
    void ResetLevelState() override { queue.clear(); }
};

}  // namespace

static std::deque<Ref<HellVegetationElement>>& SearchQueue() {
    return World::Current().Part<FloodConnection>().queue;
}

void HellVegetationElement::Connect(IHellStatueElement& newStatue, HellVegetationElement* newParent) {
    // The first link wins. This also ends the flood, as a connected plant doesn't enter the queue
    // again.
    if (isConnected) return;
    isConnected = true;
    statue = &newStatue;
    parent = newParent;
    // Remembered separately, because a null parent alone could later also mean a parent that is
    // gone.
    isBesideRoot = !newParent;
    depth = newParent ? newParent->depth + 1 : 0;
    SearchQueue().push_back(this);
}

void HellVegetationElement::QueueFloodConnect(IHellStatueElement& statue, HellVegetationElement* parent,
                                              const std::vector<Ref<HellVegetationElement>>& toConnect) {
    for (const auto& plant : toConnect)
        if (plant) plant->Connect(statue, parent);
}

void HellVegetationElement::ExecuteFloodConnect() {
    auto& queue = SearchQueue();
    while (!queue.empty()) {
        const Ref<HellVegetationElement> next = queue.front();
        queue.pop_front();
        // A plant may have lost its root or its cell while it waited; it then passes nothing on.
        if (next && next->statue && next->MainCell())
            QueueFloodConnect(*next->statue, next.Get(), Beside(*next));
    }
}

std::vector<Ref<HellVegetationElement>> HellVegetationElement::Beside(const CellElement& element) {
    std::vector<Ref<HellVegetationElement>> plants;
    for (const glm::ivec2 direction : GridTraversal::CardinalDirections)
        for (const Cell* cell : GridTraversal::IterateNeighborCells(element, direction))
            for (const Ref<CellElement>& other : cell->Elements())
                if (auto* plant = dynamic_cast<HellVegetationElement*>(other.Get())) plants.push_back(plant);
    return plants;
}

bool HellVegetationElement::IsIn(const Cell& cell) {
    return Holds(cell, ElementKind::Vegetation);
}

/// Also disconnects the plants that are connected through it.
void HellVegetationElement::Disconnect() {
    // The list grows while the loop walks it by index. In a chain A, B, C with A cut off, the
    // first round adds B and the second adds C.
    std::vector<Ref<HellVegetationElement>> cutOff{this};
    const auto all = Battle().AllOf<HellVegetationElement>();
    for (size_t i = 0; i < cutOff.size(); ++i) {
        for (const auto& plant : all)
            if (plant->isConnected && !plant->isBesideRoot && plant->parent == cutOff[i])
                cutOff.push_back(plant);
        cutOff[i]->isConnected = false;
        cutOff[i]->statue = nullptr;
        cutOff[i]->parent = nullptr;
    }
}

// Its life.

void HellVegetationElement::OnEnabled() {
    BurnDamageOnlyElement::OnEnabled();
    if (GridBattle* battle = GridBattle::Main())
        WhileEnabled(battle->OnPhaseChanged, &HellVegetationElement::PhaseChanged);
}

void HellVegetationElement::OnAddedToCell() {
    BurnDamageOnlyElement::OnAddedToCell();
    if (Battle().CurrentPhase() > Phase::LevelStart) FindExistingTrap();
}

void HellVegetationElement::PhaseChanged(Phase, Phase to) {
    if (!MainCell()) return;
    if (to == Phase::LevelStart) FindExistingTrap();
    if (to != Phase::Enemies || !isConnected) return;
    // The root is checked before the parent, so a plant that has lost both withers instead of
    // merely coming loose.
    if (!statue || !statue->MainCell())
        Wither();
    else if (!isBesideRoot && (!parent || !parent->MainCell()))
        Disconnect();
    else
        GrowThisTurn();
}

void HellVegetationElement::Wither() {
    constexpr int deadly = 1000000;
    // The damage goes straight to the hitpoints, not through ReceiveAttack. If the plant or its
    // trap can't be damaged, the other still is.
    for (const Ref<CellElement>& element : {Ref<CellElement>(this), grownTrap}) {
        if (!element || !element->MainCell() || !element->Hitpoints()) continue;
        ElementAttack withering{.damage = deadly, .origin = this};
        element->Hitpoints()->Damage(withering);
    }
}

void HellVegetationElement::GrowThisTurn() {
    // Fractions carry over: with 0.4 a turn the sum runs 0.4, 0.8, 1.2, so the third turn grows
    // one plant and keeps 0.2. A plant that can't spread drops the rest, so it doesn't save up
    // growth for later.
    for (growAccum += growPerTurn.Random(); growAccum >= 1; --growAccum) {
        HellVegetationElement* grown = Grow();
        if (!grown) {
            if (CellElement* trap = GrowTrap()) statue->HasGrown(*this, *trap);
            growAccum = 0;
            return;
        }
        statue->HasGrown(*this, *grown);
    }
}

HellVegetationElement* HellVegetationElement::Grow() {
    const Ref<Tracked> source = TemplateOrGroup();
    if (!source) {
        LogWarning(
            "HellVegetationElement cannot grow: Needs to be instantiated with "
            "Grid.InstantiateElementOrGroup");
        return nullptr;
    }
    for (const glm::ivec2 direction : GridTraversal::CardinalDirections) {
        Cell* cell = CurrentGrid()->TryCellAt(MainCell()->coords + direction);
        CellElement* original = cell ? ToCellElement(source.Get()) : nullptr;
        if (!original || IsIn(*cell) || !original->CanTraverseCell(*cell)) continue;
        if (!Check(dynamic_cast<HellVegetationElement*>(original),
                   "{0} can't grow: its template {1} is not a HellVegetationElement", Owner().Name(),
                   original->Owner().Name()))
            return nullptr;
        auto& grown = static_cast<HellVegetationElement&>(
            CurrentGrid()->InstantiateElement(*original, cell->coords, source.Get()));
        cell->AddElement(grown);
        // The new plant must already be in its cell, since the flood skips plants without one.
        // Loose plants that it touches are connected along with it.
        QueueFloodConnect(*statue, this, {&grown});
        ExecuteFloodConnect();
        grown.WasSpawnedBy(*this);
        return &grown;
    }
    return nullptr;
}

// The flower.

/// Needs plants on all sides, no heroes beside it, and few blocked cells.
bool HellVegetationElement::HasRoomForTrap() {
    // Counts cells that this plant couldn't enter. With maxSurroundingTraps at 3, two are accepted
    // and the third refuses. A missing cell refuses at once, so nothing blooms at the edge of the
    // grid.
    int blocked = 0;
    for (const glm::ivec2 offset : GridTraversal::CardinalAndOrdinalDirections) {
        Cell* cell = CurrentGrid()->TryCellAt(MainCell()->coords + offset);
        if (!cell || !IsIn(*cell)) return false;
        if (!CanTraverseCell(*cell)) {
            if (++blocked >= maxSurroundingTraps) return false;
        } else if (Holds(*cell, ElementKind::Player)) {
            return false;
        }
    }
    return true;
}

CellElement* HellVegetationElement::GrowTrap() {
    if (hasGrownTrap || spawns.empty() || World::Current().random.Value() > trapSpawnChance ||
        !HasRoomForTrap())
        return nullptr;
    // Set before the template is checked, so a flower that can't stand here uses up the only try.
    // A failed roll or a lack of room leaves later turns open.
    hasGrownTrap = true;
    const Ref<Tracked> entry = RandomElement(spawns);
    CellElement* original = entry ? ToCellElement(entry.Get()) : nullptr;
    if (!original || !original->CanTraverseCell(*MainCell())) return nullptr;
    CellElement& trap = CurrentGrid()->InstantiateElement(*original, MainCell()->coords, entry.Get());
    MainCell()->AddElement(trap);
    grownTrap = &trap;
    trap.WasSpawnedBy(*this);
    return &trap;
}

/// Finds a trap that the level has put there.
void HellVegetationElement::FindExistingTrap() {
    if (grownTrap && grownTrap->MainCell()) return;
    for (const Ref<CellElement>& element : MainCell()->Elements()) {
        const Ref<Tracked> source = element->TemplateOrGroup();
        // A trap is recognised by its template or group being among the spawns. Once noted, it
        // withers with the plant and keeps GrowTrap from adding another.
        if (element == this || !source || std::ranges::find(spawns, source) == spawns.end()) continue;
        grownTrap = element;
        hasGrownTrap = true;
        return;
    }
}

}  // namespace quib
