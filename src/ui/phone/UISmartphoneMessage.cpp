/*
 * Takes a phone message through its arrival and, if it is a task, shows it as open or cleared.
 * PrepareReceive hides the message, then Receive waits, shows it and scrolls the phone to it. The
 * styling comes from CheckRequirements, which runs again when a save loads or the forced state
 * changes. Holding a finished task open with SetForceIncomplete lets CompleteTask tick it off
 * later in view of the player.
 */
#include "ui/phone/UISmartphoneMessage.h"

#include <algorithm>

#include "engine/animation/SpriteClip.h"
#include "engine/data/Describe.h"
#include "engine/locales/Locales.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/ui/UiText.h"
#include "game/catalog/BattleChapter.h"
#include "game/save/SaveKeeper.h"
#include "input/haptics/RumblePattern.h"
#include "input/haptics/Rumbler.h"
#include "presentation/animation/SpriteAnimationPlayer.h"
#include "presentation/audio/Sound.h"
#include "ui/phone/UISmartphone.h"

namespace quib {

REGISTER_COMPONENT(UISmartphoneMessage)

void UISmartphoneMessage::OnEnabled() {
    SaveKeeper& saves = SaveKeeper::Current();
    WhileEnabled(saves.OnLoaded, &UISmartphoneMessage::SaveLoaded);
    // A save may be there already, so the task is checked now instead of waiting for the next
    // load.
    if (saves.Save()) CheckRequirements();
    auto& locales = World::Current().Part<Locales>();
    WhileEnabled(locales.OnSelected, &UISmartphoneMessage::LocaleSelected);
    LocaleSelected(locales.Selected());
}

void UISmartphoneMessage::LocaleSelected(Locale* locale) {
    // Without a Japanese text, the general one stays as it is in every language.
    if (!taskTextJA) return;
    const bool isJapanese = locale && locale->Code() == "ja";
    taskTextJA->Owner().SetActive(isJapanese);
    if (taskText) taskText->Owner().SetActive(!isJapanese);
}

bool UISmartphoneMessage::IsInUse() const {
    // PrepareReceive switches the object off, so isAwaited must keep a waiting message counted as
    // in use.
    return isAwaited || Owner().IsActiveInTree();
}

void UISmartphoneMessage::PrepareReceive() {
    isAwaited = true;
    Owner().SetActive(false);
}

/// Runs on the phone, because the message itself is still inactive.
Routine UISmartphoneMessage::Receive(Ref<UISmartphone> phone) {
    using Indicator = UISmartphone::TypingIndicatorType;
    // Space for the indicator is held during the delay too, so the layout needn't shift when it
    // turns visible.
    if (typingBefore > 0) phone->TypingIndicator(Indicator::ReserveSpace);
    if (delayBefore > 0) co_await Wait::ForUnscaledSeconds(delayBefore);
    if (typingBefore > 0) {
        phone->TypingIndicator(Indicator::Visible);
        co_await Wait::ForUnscaledSeconds(typingBefore);
        phone->TypingIndicator(Indicator::None);
    }
    isAwaited = false;
    Owner().SetActive(true);
    Sound::Play(*this, receiveSound.Get());
    Rumbler::Play(receiveRumble.Get());
    phone->ScrollToBottom(phone->ReceiveScrollDuration());
}

static void SetStyles(UiText& text, UISmartphoneMessage::FontStyles styles, const Color& color) {
    using enum UISmartphoneMessage::FontStyles;
    TextStyle style = text.Style();
    style.bold = HasAny(styles, Bold);
    style.italic = HasAny(styles, Italic);
    style.underline = HasAny(styles, Underline);
    style.strikethrough = HasAny(styles, Strikethrough);
    text.SetStyle(style);
    text.SetColor(color);
}

bool UISmartphoneMessage::CheckRequirements() {
    // The forced state wins over the save: a task whose requirements are met still shows as open
    // while it is set.
    const bool isCleared = !forceIncomplete && GameProgression::AreRequirementsMet(taskRequirements);
    if (activeObject) activeObject->SetActive(!isCleared);
    if (clearedObject) clearedObject->SetActive(isCleared);
    for (const Ref<UiText>& text : {taskText, taskTextJA})
        if (text)
            SetStyles(*text, isCleared ? clearedStyles : activeStyles,
                      isCleared ? clearedColor : activeColor);
    return isCleared;
}

bool UISmartphoneMessage::IsTaskOf(const BattleChapter& chapter) const {
    // Requirements of other kinds fail the cast and are passed over; one that names this very
    // chapter object is enough.
    return std::ranges::any_of(taskRequirements, [&](const Owned<IRequirement>& one) {
        const auto* requirement = dynamic_cast<const ChapterRequirement*>(one.Get());
        return requirement && requirement->chapter == &chapter;
    });
}

void UISmartphoneMessage::SetForceIncomplete(bool value) {
    // Restyles only if the value really changed.
    if (std::exchange(forceIncomplete, value) != value) CheckRequirements();
}

Routine UISmartphoneMessage::CompleteTask() {
    co_await Wait::ForUnscaledSeconds(delayBeforeComplete);
    SetForceIncomplete(false);
    // Clearing the forced state isn't enough, since the save decides; if requirements are unmet,
    // neither sound nor animation plays.
    if (!Check(CheckRequirements(), "UISmartphoneMessage: Cannot complete task, not actually complete ({0})",
               Owner().Name()))
        co_return;
    Sound::Play(*this, receiveSound.Get());
    if (!completeAnimation) {
        co_await Wait::ForUnscaledSeconds(1);
        co_return;
    }
    auto* player = Get<SpriteAnimationPlayer>();
    co_await AwaitIfAny(
        (player ? *player : Owner().Add<SpriteAnimationPlayer>()).PlayCoroutine(completeAnimation));
}

}  // namespace quib
