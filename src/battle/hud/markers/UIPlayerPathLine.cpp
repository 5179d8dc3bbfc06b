/*
 * Shows a hero's planned path as a line and as marks on the cells, and keeps both in step with the
 * events of his plan. The subscriptions are made in LevelReady and need the player. Single cells
 * add or remove their own mark, which is why each step remembers it, while a change of the
 * selection replaces all the marks.
 */
#include "battle/hud/markers/UIPlayerPathLine.h"

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/field/Grid.h"
#include "engine/data/Describe.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_COMPONENT(UIPlayerPathLine)

void UIPlayerPathLine::OnEnabled() {
    // Read only once. After a change of the selection the line may hold the inactive look, which
    // would otherwise be taken for the original when this is enabled again.
    if (!line) {
        line = Get<LineRenderer>();
        if (line) originalWidthMultiplier = line->widthMultiplier;
        if (line) originalColor = line->colors;
    }
    Battle().OnLevelReady(this, &UIPlayerPathLine::LevelReady);
}

void UIPlayerPathLine::OnDisabled() {
    if (GridBattle* battle = GridBattle::Main())
        battle->RetireOnLevelReady(this, &UIPlayerPathLine::LevelReady);
}

void UIPlayerPathLine::LevelReady() {
    if (!Check(bool(player), "UIPlayerPathLine LevelStart: Player is null ({0})", !player)) return;
    if (HeroSelection* selection = HeroBattle::Current().Selection())
        WhileEnabled(selection->OnSelectionChanged, &UIPlayerPathLine::SelectionChanged);
    WhileEnabled(player->plan.OnAddedCellToPath, &UIPlayerPathLine::CellAdded);
    WhileEnabled(player->plan.OnRemovedCellFromPath, &UIPlayerPathLine::CellRemoved);
    WhileEnabled(player->plan.OnPathChanged, &UIPlayerPathLine::PathChanged);
    WhileEnabled(player->plan.OnPathApplied, &UIPlayerPathLine::PathApplied);
}

bool UIPlayerPathLine::IsSelected() const {
    const HeroSelection* selection = HeroBattle::Current().Selection();
    return selection && selection->Selected() == player;
}

void UIPlayerPathLine::SelectionChanged(PlayerElement*, PlayerElement* to) {
    if (line) {
        // Starts from the stored width each time. Multiplying the present one would shrink it from
        // 0.6 to 0.36 and further.
        line->widthMultiplier = originalWidthMultiplier * (to == player ? 1 : inactiveThicknessFactor);
        line->colors = to == player ? originalColor : inactiveColor;
    }
    ReplaceMarks();
}

void UIPlayerPathLine::ReplaceMarks() {
    player->marks.ClearMarks(MarkTag::Movement);
    HeroPlan& plan = player->plan;
    if (plan.PathLength() < 2) return;
    int cost = 0;
    for (int i = 0; i < plan.PathLength(); ++i) {
        // This is a copy, so it has to be written back below, or the plan would keep pointing to a
        // mark that has been cleared.
        PlannedStep step = plan.Path()[i].userData;
        cost += step.cost.step;
        // With 4 steps per turn and costs of 1, 2, 1 and 1, the sums are 1, 3, 4 and 5, and only
        // the last cell gets the extra mark.
        step.mark = Mark(plan.CellForPathNode(i), cost > player->stepsPerTurn, IsSelected());
        plan.SetDataForPathNode(i, std::move(step));
    }
}

Object* UIPlayerPathLine::Mark(Cell& cell, bool isExtra, bool isSelected) {
    const Ref<Object>& mark = isSelected ? (isExtra ? movementExtraMark : movementMark)
                                         : (isExtra ? inactiveMovementExtraMark : inactiveMovementMark);
    return mark ? player->marks.MarkCell(cell, {*mark, MarkTag::Movement}) : nullptr;
}

void UIPlayerPathLine::CellAdded(Cell& cell, glm::ivec2, PlannedStep& step) {
    // Takes the look of a selected hero without asking the selection.
    step.mark = Mark(cell, player->plan.ExtraSteps() != 0, true);
}

/// A reset removes all marks at once.
void UIPlayerPathLine::CellRemoved(Cell&, const PlannedStep& step, bool isReset) {
    if (!isReset && step.mark) player->marks.RemoveMark(*step.mark);
}

void UIPlayerPathLine::PathChanged(PlannedMove& plan) {
    if (plan.PathLength() < 2) player->marks.ClearMarks(MarkTag::Movement);  // also the one where he stands
    if (!line) return;
    line->points.clear();
    for (int i = 0; i < plan.PathLength(); ++i) {
        const Cell& cell = plan.CellForPathNode(i);
        // The points are local to the grid, so they fit a line that is its child.
        line->points.push_back(cell.HomeGrid().LocalPointForCell(cell));
    }
}

void UIPlayerPathLine::PathApplied(PlannedMove&) {
    if (line) line->points.clear();
    player->marks.ClearMarks(MarkTag::Movement);
}

}  // namespace quib
