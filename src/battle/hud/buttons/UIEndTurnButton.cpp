#include "battle/hud/buttons/UIEndTurnButton.h"

#include "battle/flow/Battleground.h"
#include "battle/flow/input/BattleInputManager.h"
#include "battle/hud/Heads.h"
#include "battle/hud/buttons/BattleUI.h"
#include "engine/data/Describe.h"
#include "engine/ui/UiImage.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(UIEndTurnButton)

void UIEndTurnButton::OnEnabled() {
    BattleButton::OnEnabled();
    WhileEnabled(Battle().OnPhaseChanged, &UIEndTurnButton::PhaseChanged);
    if (auto* input = BattleInputManager::Main())
        WhileEnabled(input->OnConfirmHoldEnd, &UIEndTurnButton::HoldEnded);
    PhaseChanged(Phase::Other, Battle().CurrentPhase());
}

void UIEndTurnButton::PhaseChanged(Phase, Phase to) {
    if (!hourglass || to != Phase::PlayerPlanification) return;
    Animate::FromTo(*hourglass, 0.6f, "localEulerAngles", glm::vec3(0, 0, 179), glm::vec3(0))
        .Timing(TweenTiming::Menu)
        .Ease(EasingType::Back, EasingDirection::Out);
}

bool UIEndTurnButton::CanBeUsed() const {
    const Battleground& battle = Battleground::Current();
    return battle.CurrentPhase() == Phase::PlayerPlanification &&
           battle.activeElements.Has(BattleUIElements::EndTurn);
}

bool UIEndTurnButton::LooksUsable() const {
    return CanBeUsed() || Battle().CurrentPhase() <= Phase::LevelStart;
}

void UIEndTurnButton::OnFrame() {
    BattleButton::OnFrame();
    if (!CanBeUsed()) Abort();
    UpdateHeads();
}

static void ShowHead(UiImage& image, const PlayerElement* hero) {
    const bool isShown = hero && hero->playerProfile;
    image.Owner().SetActive(isShown);
    if (isShown) image.SetSprite(HeadOf(hero->playerProfile->name, "normal"));
}

void UIEndTurnButton::UpdateHeads() {
    const HeroBattle& battle = HeroBattle::Current();
    const PlayerElement *quib = battle.QuibPlayer(), *guest = battle.ZendriPlayer();
    const bool areTwo = quib && guest;
    ShowHead(*quibImage, areTwo ? quib : nullptr);
    ShowHead(*zendriImage, areTwo ? guest : nullptr);
    ShowHead(*aloneImage, areTwo ? nullptr : quib ? quib : guest);
    if (areTwo) UpdateHeadSelection();
}

void UIEndTurnButton::UpdateHeadSelection() {
    const HeroBattle& battle = HeroBattle::Current();
    const PlayerElement* selected = battle.Selection() ? battle.Selection()->Selected() : nullptr;
    if (std::exchange(selectedHead, selected) == selected) return;
    for (const auto& [image, hero] :
         {std::pair(quibImage, battle.QuibPlayer()), {zendriImage, battle.ZendriPlayer()}}) {
        Object& head = image->Owner();
        const bool isSelected = hero == selected;
        head.transform.SetLocalScale(glm::vec3(isSelected ? selectedHeadScale : 1));
        if (isSelected && selectedHeadFront) head.SetSiblingIndex(int(head.Parent()->Children().size()) - 1);
    }
}

void UIEndTurnButton::OnPointerDown(const PointerEvent& event) {
    BattleButton::OnPointerDown(event);
    if (isHeld || event.button != PointerButton::Left || !CanBeUsed()) return;
    isHeld = true;
    holder = event.pointer;
    if (auto* input = BattleInputManager::Main()) input->TriggerConfirmHoldBegin(pointerHoldTime);
    Start(Hold(), holding);
}

/// The key or the button was released too soon.
void UIEndTurnButton::HoldEnded(bool success) {
    if (!success && CanBeUsed()) Refuse("HoldIt");
}

std::string UIEndTurnButton::UnavailableReason() const {
    return BattleUI::WrongPhaseReason();
}

Routine UIEndTurnButton::Hold() {
    co_await Wait::ForSeconds(pointerHoldTime);
    End(true);
    Battleground::Current().EndPlayerMovement();
}

/// A mouse that rests on the button leaves it when a finger touches the screen.
void UIEndTurnButton::LetGo(const PointerEvent& event) {
    if (event.pointer == holder) Abort();
}

void UIEndTurnButton::Abort() {
    if (!isHeld) return;
    holding.Stop();
    End(false);
}

void UIEndTurnButton::End(bool success) {
    isHeld = false;
    if (auto* input = BattleInputManager::Main()) input->TriggerConfirmHoldEnd(success);
}

void UIEndTurnButton::OnDisabled() {
    Abort();
    BattleButton::OnDisabled();
}

}  // namespace quib
