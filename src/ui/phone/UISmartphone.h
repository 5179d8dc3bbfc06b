#pragma once

#include <boost/describe/enum.hpp>
#include <string>
#include <vector>

#include "engine/input/ActionReference.h"
#include "engine/ui/ScrollView.h"
#include "input/actions/InputHookup.h"
#include "ui/navigation/UINavigationLoopSelectable.h"

namespace engine {
class CanvasGroup;
}

namespace quib {

class BattleChapter;
class UISmartphoneMessage;

/// The phone in the main menu. Messages come in sets, triggered by the story, and appear one by one in front
/// of the player. After sending a set, open the menu:
///
///     if (UISmartphone* phone = UISmartphone::FindSmartphone()) phone->ReceiveMessages(set);
///     MenuManager::Instance()->Open(MenuId::Main);
///
/// The saved game stores which sets have arrived.
class UISmartphone : public UINavigationLoopSelectable, public SubmitHandler {
public:
    enum class MessageSetType { Undefined = 0, TasksAfterChapter1 = 1, BeforeChapter5 = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(MessageSetType, Undefined, TasksAfterChapter1, BeforeChapter5)

    /// The typing indicator: hidden, invisible but taking up space, or visible.
    enum class TypingIndicatorType { None = 0, ReserveSpace = 1, Visible = 2 };

    /// The messages below `container`.
    struct MessageSet {
        MessageSetType type = MessageSetType::Undefined;
        Ref<Object> container;

        BOOST_DESCRIBE_CLASS(MessageSet, (), (type, container), (), ())
    };

    /// The phone in the main menu. Logs an error and returns null if there is none.
    static UISmartphone* FindSmartphone();
    static bool HasReceived(MessageSetType type);
    /// The set's flag in the saved game; empty for Undefined.
    static std::string FlagIdentifier(MessageSetType type);
    /// Notes in the saved game that a dialogue has announced the messages, so that they arrive even if the
    /// game is closed now.
    static void Announce(MessageSetType type);
    static bool IsAnnounced(MessageSetType type);

    // Both play as soon as the phone is visible.

    void ReceiveMessages(MessageSetType type);
    void CompleteChapterTask(const BattleChapter& chapter);

    void TypingIndicator(TypingIndicatorType type);
    void ScrollToBottom(float duration);
    float ReceiveScrollDuration() const { return receiveScrollDuration; }

    /// Up and down are reserved for scrolling.
    void OnMove(MoveEvent& event) override;
    /// Moves on to the buttons beside the phone.
    void OnSubmit() override;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    /// Logs an error that begins with `caller` if there is none.
    const MessageSet* FindSet(MessageSetType type, std::string_view caller) const;
    void ShowReceived();
    void PlayPending();
    Routine ReceiveSet(MessageSetType type, Ref<Object> container);
    Routine CompleteTask(Ref<UISmartphoneMessage> task);
    Routine DelayedScroll(float duration);
    Routine ScrollTo(float position, float duration);
    void ScrollPerformed(const ActionEvent& event);
    void ScrollCanceled(const ActionEvent&) { scrollDelta = 0; }

    Ref<Object> phoneContainer;  // everything visible
    bool hideWhenEmpty = false;
    Ref<CanvasGroup> typingIndicator;
    std::vector<MessageSet> messageSets;
    float receiveScrollDuration = 0.2f;
    float taskScrollDuration = 0.5f;
    ActionReference gamepadScroll;
    float gamepadScrollSpeed = 10;

    MessageSetType lastReceivedMessages = MessageSetType::Undefined;  // not shown to the player yet
    Ref<UISmartphoneMessage> lastCompletedTask;                       // not shown to the player yet
    Ref<ScrollView> scrollRect;
    RoutineHandle delayedScroll;
    InputHookup hookup;
    float scrollDelta = 0;

    BOOST_DESCRIBE_CLASS(UISmartphone, (UINavigationLoopSelectable), (), (),
                         (phoneContainer, hideWhenEmpty, typingIndicator, messageSets, receiveScrollDuration,
                          taskScrollDuration, gamepadScroll, gamepadScrollSpeed))
};

}  // namespace quib
