#include "battle/hud/buttons/BattleUI.h"

#include <algorithm>

#include "battle/flow/Battleground.h"
#include "battle/flow/input/BattleInputManager.h"
#include "battle/hud/buttons/BattleButton.h"
#include "engine/data/Describe.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/buttons/QuibButton.h"
#include "ui/buttons/RefusalLabel.h"
#include "ui/layout/AnimatedVisibility.h"
#include "ui/sounds/UIButtonSound.h"

namespace quib {

REGISTER_COMPONENT(BattleUI)

void BattleUI::OnEnabled() {
    ActiveElements& elements = Battleground::Current().activeElements;
    WhileEnabled(elements.OnTriggered, &BattleUI::Triggered);
    WhileEnabled(Battle().OnPhaseChanged, &BattleUI::PhaseChanged);
    elements.SetDefault(defaultElements);
    shown = Now();
    for (const Part& part : std::vector(parts))
        if (part.object) part.object->SetActive(IsThere(part, shown));  // slides in on its own
}

BattleUI::Moment BattleUI::Now() const {
    const Battleground& battle = Battleground::Current();
    return {battle.activeElements.Now(), battle.CurrentPhase(), BattleInputManager::IsConfirmHeld()};
}

void BattleUI::OnLateFrame() {
    const Moment now = Now();
    if (now == shown) return;
    shown = now;
    for (const Part& part : std::vector(parts))
        if (part.object) AnimatedVisibility::Show(*part.object, IsThere(part, now));
}

/// While the player holds to end the turn, the other planning controls are hidden.
bool BattleUI::IsThere(const Part& part, const Moment& moment) {
    const bool isEndTurn = part.element == BattleUIElements::EndTurn;
    const bool isWanted = (moment.wanted & part.element) == part.element ||
                          (isEndTurn && HasAny(moment.wanted, BattleUIElements::DisabledEndTurn));
    const bool isPlanning = moment.phase == Phase::PlayerPlanification && (isEndTurn || !moment.isHeld);
    const bool isLevel = moment.phase != Phase::Other && moment.phase != Phase::LevelEnd;
    return isWanted && isLevel && (isPlanning || !part.whilePlanning);
}

static bool IsTransparent(const Object& object) {
    const auto* group = object.Get<CanvasGroup>();
    return group && group->Alpha() <= 0;
}

/// The buttons that are visible, or will be again once the player lets go.
std::vector<UiRect*> BattleUI::Buttons() const {
    Moment soon = Now();
    soon.isHeld = false;
    std::vector<UiRect*> buttons;
    for (const Part& part : parts)
        if (part.object && IsThere(part, soon) && !IsTransparent(*part.object) &&
            part.object->GetInChildren<QuibButton>(Include::All))
            buttons.push_back(&UiRect::Of(*part.object));
    return buttons;
}

/// If the control is hidden, the reason appears beside the heroes' display.
void BattleUI::Refuse(UiRect& control, const std::string& reason) {
    if (!refusals || reason.empty()) return;
    const bool isSeen = control.Owner().IsActiveInTree() && !IsTransparent(control.Owner());
    const Part* heroes = isSeen ? nullptr : Find(BattleUIElements::BattleInfo);
    refusals->Refuse(heroes ? UiRect::Of(*heroes->object) : control, reason, Buttons());
}

static std::string ReasonDuring(Phase phase) {
    switch (phase) {
        case Phase::PlayerPlanification: return "NotYet";
        case Phase::PlayerResolution: return "Acting";
        case Phase::Traps:
        case Phase::Enemies:
        case Phase::Hazards: return "Hiding";
        default: return "";
    }
}

std::string BattleUI::WrongPhaseReason() {
    return ReasonDuring(Battle().CurrentPhase());
}

/// The reason that is still shown may hold no longer.
void BattleUI::PhaseChanged(Phase from, Phase to) {
    if (refusals && ReasonDuring(from) != ReasonDuring(to)) refusals->Withdraw();
}

const BattleUI::Part* BattleUI::Find(BattleUIElements element) const {
    const auto part = std::ranges::find(parts, element, &Part::element);
    return part == parts.end() || !part->object ? nullptr : &*part;
}

void BattleUI::Triggered(BattleUIElements element) {
    const Part* part = Find(element);
    if (!part) return;
    if (!IsThere(*part, Now())) {
        const bool areTogether =
            Battleground::Current().heroes.PlayerCombination() != ActionPatternType::Solo;
        const bool isDone = element == BattleUIElements::SwitchCombo && areTogether;
        return Refuse(UiRect::Of(*part->object), isDone ? "Together" : WrongPhaseReason());
    }
    auto* button = part->object->GetInChildren<QuibButton>();
    if (button && button->IsInteractable()) {
        if (auto* sound = button->Get<UIButtonSound>()) sound->OnClick();
        return button->TriggerPerformed();
    }
    if (auto* useless = part->object->GetInChildren<BattleButton>()) useless->RefuseIfUnavailable();
}

}  // namespace quib
