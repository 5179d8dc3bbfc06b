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

/// The phone in the main menu. Its messages come in sets, each when the story wants it; then one after the
/// other appears in front of the player. After sending some, open the menu:
///
///     if (UISmartphone* phone = UISmartphone::FindSmartphone()) phone->ReceiveMessages(set);
///     MenuManager::Instance()->Open(MenuId::Main);
///
/// The saved game knows which sets have come.
class UISmartphone : public UINavigationLoopSelectable, public SubmitHandler {
public:
    enum class MessageSetType { Undefined = 0, TasksAfterChapter1 = 1, BeforeChapter5 = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(MessageSetType, Undefined, TasksAfterChapter1, BeforeChapter5)

    /// Somebody types: not at all, soon, or now.
    enum class TypingIndicatorType { None = 0, ReserveSpace = 1, Visible = 2 };

    /// What lies below the container.
    struct MessageSet {
        MessageSetType type = MessageSetType::Undefined;
        Ref<Object> container;

        BOOST_DESCRIBE_CLASS(MessageSet, (), (type, container), (), ())
    };

    /// The phone of the main menu. None, and a logged error, if there is none.
    static UISmartphone* FindSmartphone();
    static bool HasReceived(MessageSetType type);
    /// In the saved game; empty for none.
    static std::string FlagIdentifier(MessageSetType type);
    /// Somebody has begun to talk about them. Remembered in the saved game, so that they come for certain.
    static void Announce(MessageSetType type);
    static bool IsAnnounced(MessageSetType type);

    // Both are seen as soon as the phone is.

    void ReceiveMessages(MessageSetType type);
    void CompleteChapterTask(const BattleChapter& chapter);

    void TypingIndicator(TypingIndicatorType type);
    void ScrollToBottom(float duration);
    float ReceiveScrollDuration() const { return receiveScrollDuration; }

    /// Up and down scroll it.
    void OnMove(MoveEvent& event) override;
    /// Goes on to the buttons beside it.
    void OnSubmit() override;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    const MessageSet* FindSet(MessageSetType type) const;
    void ShowReceived();
    void PlayPending();
    Routine ReceiveSet(MessageSetType type, Ref<Object> container);
    Routine CompleteTask(Ref<UISmartphoneMessage> task);
    Routine DelayedScroll(float duration);
    Routine ScrollTo(float position, float duration);
    void ScrollPerformed(const ActionEvent& event);
    void ScrollCanceled(const ActionEvent&) { scrollDelta = 0; }

    Ref<Object> phoneContainer;  // all that is seen of it
    bool hideWhenEmpty = false;
    Ref<CanvasGroup> typingIndicator;
    std::vector<MessageSet> messageSets;
    float receiveScrollDuration = 0.2f;
    float taskScrollDuration = 0.5f;
    ActionReference gamepadScroll;
    float gamepadScrollSpeed = 10;

    MessageSetType lastReceivedMessages = MessageSetType::Undefined;  // not seen yet
    Ref<UISmartphoneMessage> lastCompletedTask;                       // likewise
    Ref<ScrollView> scrollRect;
    RoutineHandle delayedScroll;
    InputHookup hookup;
    float scrollDelta = 0;

    BOOST_DESCRIBE_CLASS(UISmartphone, (UINavigationLoopSelectable), (), (),
                         (phoneContainer, hideWhenEmpty, typingIndicator, messageSets, receiveScrollDuration,
                          taskScrollDuration, gamepadScroll, gamepadScrollSpeed))
};

}  // namespace quib
