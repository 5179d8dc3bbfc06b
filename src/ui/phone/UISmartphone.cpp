/*
 * Shows received messages on a phone in the main menu, animates new ones and completed tasks, and
 * scrolls the list. Receipt is stored as flags in the save, while the set or task still to be
 * animated is held in memory. ReceiveMessages and CompleteChapterTask record their work first and
 * play it only if the phone is enabled; otherwise OnEnabled does so later. The animations clear
 * the pending entry only at their end, so that an interrupted one can play again.
 */
#include "ui/phone/UISmartphone.h"

#include <algorithm>

#include "core/data/Enums.h"
#include "core/ui/UiPlaces.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/UiRect.h"
#include "game/catalog/BattleChapter.h"
#include "game/save/SaveKeeper.h"
#include "input/InputManager.h"
#include "tween/Animate.h"
#include "ui/buttons/QuibButton.h"
#include "ui/loading/InputBlock.h"
#include "ui/menus/Menu.h"
#include "ui/phone/UISmartphoneMessage.h"

namespace quib {

REGISTER_COMPONENT(UISmartphone)

static constexpr int vertical = 1;

UISmartphone* UISmartphone::FindSmartphone() {
    const MenuManager* menus = MenuManager::Instance();
    const Menu* menu = menus ? menus->GetMenu(MenuId::Main) : nullptr;
    if (!Check(menu, "UISmartphone: Could not get main menu")) return nullptr;
    auto* phone = menu->Owner().GetInChildren<UISmartphone>(Include::All);
    Check(phone, "UISmartphone: Could not find UISmartphone in main menu");
    return phone;
}

// The flag contains the enumerator's name, so after renaming one, existing saves no longer count
// its messages as received.
std::string UISmartphone::FlagIdentifier(MessageSetType type) {
    const std::string name(NameOf(type));
    return type == MessageSetType::Undefined || name.empty() ? "" : "Messages_" + name;
}

bool UISmartphone::HasReceived(MessageSetType type) {
    const std::string flag = FlagIdentifier(type);
    const GameSave* save = SaveKeeper::Current().Save();
    return save && !flag.empty() && save->GetAdventureFlag(flag);
}

// Forms a second flag, so that announcing a set and receiving it are recorded independently.
static const std::string announced = "_Announced";

void UISmartphone::Announce(MessageSetType type) {
    if (GameSave* save = SaveKeeper::Current().Save())
        save->SetAdventureFlag(FlagIdentifier(type) + announced);
}

bool UISmartphone::IsAnnounced(MessageSetType type) {
    const GameSave* save = SaveKeeper::Current().Save();
    return save && save->GetAdventureFlag(FlagIdentifier(type) + announced);
}

// Skips sets without a container, so callers can use it unchecked. The pointer leads into
// messageSets and holds only while that stays unchanged.
const UISmartphone::MessageSet* UISmartphone::FindSet(MessageSetType type, std::string_view caller) const {
    const auto set = std::ranges::find_if(
        messageSets, [&](const MessageSet& one) { return one.type == type && one.container; });
    const bool exists = set != messageSets.end();
    return Check(exists, "{0}: No set defined for type {1}", caller, NameOf(type)) ? &*set : nullptr;
}

void UISmartphone::OnEnabled() {
    UINavigationLoopSelectable::OnEnabled();
    if (!scrollRect) scrollRect = Owner().GetInChildren<ScrollView>(Include::All);
    // Must come before PlayPending, which drops a set whose container is inactive.
    ShowReceived();
    TypingIndicator(TypingIndicatorType::None);
    PlayPending();
    if (gamepadScroll.IsAssigned())
        hookup.Connect(gamepadScroll, "gamepadScroll")
            .ToPerformed(this, &UISmartphone::ScrollPerformed)
            .ToCanceled(this, &UISmartphone::ScrollCanceled);
}

void UISmartphone::OnDisabled() {
    UINavigationLoopSelectable::OnDisabled();
    hookup.Clear();
    // With the hookup cleared, no cancel event can reset this, and scrolling would resume by
    // itself when the phone is enabled again.
    scrollDelta = 0;
}

void UISmartphone::ShowReceived() {
    bool isEmpty = true;
    for (const MessageSet& set : messageSets) {
        if (!set.container || set.type == MessageSetType::Undefined) continue;
        const bool hasCome = HasReceived(set.type);
        set.container->SetActive(hasCome);
        isEmpty = isEmpty && !hasCome;
    }
    if (!hideWhenEmpty) return;
    if (phoneContainer) phoneContainer->SetActive(!isEmpty);
    SetInteractable(!isEmpty);
}

/// Plays again next time if interrupted.
void UISmartphone::PlayPending() {
    // Messages go first; a completed task stays pending until a later call.
    if (lastReceivedMessages != MessageSetType::Undefined) {
        const MessageSet* set = FindSet(lastReceivedMessages, "UISmartphone");
        if (set && Check(set->container->IsActiveInTree(), "UISmartphone: Received set is inactive ({0})",
                         NameOf(set->type)))
            Start(ReceiveSet(set->type, set->container));
        else
            lastReceivedMessages = MessageSetType::Undefined;
    } else if (lastCompletedTask) {
        // Returns early because CompleteTask scrolls to the task, and the jump to the bottom would
        // work against it.
        return void(Start(CompleteTask(lastCompletedTask)));
    }
    ScrollToBottom(0);
}

// Messages

void UISmartphone::ReceiveMessages(MessageSetType type) {
    if (!Check(type != MessageSetType::Undefined, "UISmartphone.ReceiveMessages: Type cannot be Undefined"))
        return;
    const MessageSet* set = FindSet(type, "UISmartphone.ReceiveMessages");
    GameSave* save = SaveKeeper::Current().Save();
    if (!set || !save) return;
    save->SetAdventureFlag(FlagIdentifier(type));
    // Only one set can be pending. A later one replaces it, and the earlier one is then shown
    // without being played again.
    lastReceivedMessages = type;
    if (!IsActiveAndEnabled()) return;
    ShowReceived();
    PlayPending();
}

Routine UISmartphone::ReceiveSet(MessageSetType type, Ref<Object> container) {
    // Lives in the routine's frame, so it lasts until the routine ends or is destroyed.
    const InputBlock block;
    std::vector<Ref<UISmartphoneMessage>> messages;
    for (UISmartphoneMessage* message : container->AllInChildren<UISmartphoneMessage>(Include::All))
        if (message->IsInUse()) messages.emplace_back(message);
    for (const Ref<UISmartphoneMessage>& message : messages)
        message->PrepareReceive();
    for (const Ref<UISmartphoneMessage>& message : messages)
        co_await message->Receive(this);
    // Another set may have arrived meanwhile, and that one must stay pending.
    if (lastReceivedMessages == type) lastReceivedMessages = MessageSetType::Undefined;
}

// Tasks

void UISmartphone::CompleteChapterTask(const BattleChapter& chapter) {
    const std::vector<UISmartphoneMessage*> all = Owner().AllInChildren<UISmartphoneMessage>(Include::All);
    const auto task = std::ranges::find_if(all, [&](const auto* one) { return one->IsTaskOf(chapter); });
    if (!Check(task != all.end(), "UISmartphone: Could not find message to complete for chapter {0}",
               chapter.Name()))
        return;
    // Refuses a task whose own set hasn't been received, since ShowReceived keeps that set hidden.
    // Other sets don't matter.
    for (const MessageSet& set : messageSets)
        if (set.container && (*task)->Owner().IsBelow(*set.container) &&
            !Check(HasReceived(set.type),
                   "UISmartphone: Task to complete has not yet been received ({0}, part of {1})",
                   (*task)->Owner().Name(), NameOf(set.type)))
            return;
    (*task)->SetForceIncomplete(true);
    lastCompletedTask = *task;
    if (IsActiveAndEnabled()) PlayPending();
}

Routine UISmartphone::CompleteTask(Ref<UISmartphoneMessage> task) {
    const InputBlock block;
    co_await NextFrame();  // lets the list update its layout
    auto* place = task->Get<UiRect>();
    // A scroll to the bottom may still be waiting or running and would set the same position.
    delayedScroll.Stop();
    if (scrollRect && place)
        co_await ScrollTo(QuibButton::GetCenterScrollPosition(*scrollRect, *place, vertical),
                          taskScrollDuration);
    co_await task->CompleteTask();
    if (lastCompletedTask == task) lastCompletedTask = nullptr;
}

// Scrolling

void UISmartphone::TypingIndicator(TypingIndicatorType type) {
    if (!typingIndicator) return;
    typingIndicator->Owner().SetActive(type != TypingIndicatorType::None);
    // ReserveSpace leaves the indicator active but transparent, so it isn't seen yet can still
    // take up room in the list.
    typingIndicator->SetAlpha(type == TypingIndicatorType::ReserveSpace ? 0 : 1);
    if (type != TypingIndicatorType::None) ScrollToBottom(receiveScrollDuration);
}

void UISmartphone::ScrollToBottom(float duration) {
    if (!scrollRect) return;
    delayedScroll.Stop();
    Start(DelayedScroll(duration), delayedScroll);
}

Routine UISmartphone::DelayedScroll(float duration) {
    co_await NextFrame();  // lets the list update its layout
    co_await ScrollTo(0, duration);
}

// Slows down towards the end, as the remaining distance shrinks with the square of the time left.
// From 1 to 0, half the duration leaves 0.5 * 0.5 = 0.25. A duration of 0 skips the loop, and with
// it the division, and jumps straight to the position.
Routine UISmartphone::ScrollTo(float position, float duration) {
    const float start = scrollRect->NormalizedPosition().y;
    for (float time = 0; time < duration; time += World::Current().time.Delta(Clock::Unscaled)) {
        const float left = 1 - time / duration;
        scrollRect->SetNormalizedPosition(vertical, position + (start - position) * left * left);
        co_await NextFrame();
    }
    scrollRect->SetNormalizedPosition(vertical, position);
}

void UISmartphone::ScrollPerformed(const ActionEvent& event) {
    // Only stores the value; OnFrame scrolls by it in each frame until it is 0 again.
    scrollDelta = event.Float();
}

void UISmartphone::OnFrame() {
    const InputManager* input = InputManager::Main();
    if (scrollDelta == 0 || !scrollRect || !input || !input->UsingGamepad()) return;
    // While another control is selected, the stick leaves the list alone.
    if (World::Current().Part<EventSystem>().Selected() != &Owner()) return;
    const float distance = scrollDelta * gamepadScrollSpeed * World::Current().time.Delta(Clock::Unscaled);
    scrollRect->SetNormalizedPosition(vertical, scrollRect->NormalizedPosition().y +
                                                    NormalizeScrollDistance(*scrollRect, vertical, distance));
}

void UISmartphone::OnMove(MoveEvent& event) {
    // Up and down aren't passed to the loop, so they don't lead away from the phone through it.
    if (event.direction == MoveDirection::Left || event.direction == MoveDirection::Right)
        UINavigationLoopSelectable::OnMove(event);
}

void UISmartphone::OnSubmit() {
    // Submitting acts as a move to the left, which OnMove passes on to the loop when the phone is
    // selected.
    World::Current().Part<EventSystem>().Move(MoveDirection::Left);
}

}  // namespace quib
