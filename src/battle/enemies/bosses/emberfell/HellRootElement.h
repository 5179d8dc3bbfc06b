#pragma once

#include "battle/enemies/bosses/emberfell/HellVegetationElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/traversal/GridAreas.h"

namespace quib {

/// An element with a bed of plants. It adopts those beside it when the level starts, or when it appears
/// later, and grows new ones.
template <class Base>
class HellRootElement : public Base, public IHellStatueElement {
public:
    Cell* MainCell() const override { return Base::MainCell(); }
    void HasGrown(HellVegetationElement&, CellElement&) override {}

    enum class Connect { Now, WithOthers };
    void FindVegetation(Connect when) {
        HellVegetationElement::QueueFloodConnect(*this, nullptr, HellVegetationElement::Beside(*this));
        if (when == Connect::Now) HellVegetationElement::ExecuteFloodConnect();
    }
    /// False if there is no room beside it.
    bool Grow() {
        for (const glm::ivec2 direction : GridTraversal::CardinalDirections)
            for (Cell* cell : GridTraversal::IterateNeighborCells(*this, direction)) {
                if (!vegetation || !IsFree(*cell)) continue;
                auto& plant = this->CurrentGrid()->InstantiateElement(*vegetation, cell->coords);
                cell->AddElement(plant);
                FindVegetation(Connect::Now);
                OnPlanted(plant);
                return true;
            }
        return false;
    }

    Ref<HellVegetationElement> vegetation;  // template
    float growPerTurn = 0;                  // how many cells it grows in each turn

protected:
    void OnEnabled() override {
        Base::OnEnabled();
        GridBattle* battle = GridBattle::Main();
        if (!battle) return;
        this->WhileEnabled(battle->OnBeforePhaseChanged, &HellRootElement::BeforePhaseChanged);
        this->WhileEnabled(battle->OnPhaseChanged, &HellRootElement::AfterPhaseChanged);
    }
    void OnAddedToCell() override {
        Base::OnAddedToCell();
        const Phase phase = Battle().CurrentPhase();
        if (Phase::PlayerPlanification <= phase && phase <= Phase::Hazards) FindVegetation(Connect::Now);
    }
    virtual void OnPlanted(HellVegetationElement&) {}

private:
    /// Whether the root itself could stand there.
    bool IsFree(Cell& cell) {
        return cell.enabled && !HellVegetationElement::IsIn(cell) &&
               std::ranges::none_of(cell.Elements(), [&](const Ref<CellElement>& element) {
                   return element->GetCostForTraversingElement(*this, true).IsImpassable();
               });
    }
    /// All roots of the level connect together, so that each plant goes to the nearest one.
    void BeforePhaseChanged(Phase, Phase to) {
        if (to == Phase::LevelStart && MainCell()) FindVegetation(Connect::WithOthers);
    }
    void AfterPhaseChanged(Phase, Phase to) {
        if (to == Phase::LevelStart) HellVegetationElement::ExecuteFloodConnect();
        if (to != Phase::Enemies || !MainCell()) return;
        growAccum += growPerTurn;
        while (growAccum >= 1)
            growAccum = Grow() ? growAccum - 1 : 0;
    }

    float growAccum = 0;

    BOOST_DESCRIBE_CLASS(HellRootElement, (Base), (vegetation, growPerTurn), (), ())
};

}  // namespace quib
