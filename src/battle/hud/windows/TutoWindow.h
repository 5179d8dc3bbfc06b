#pragma once

#include <string>

#include "battle/flow/display/BattleUIElements.h"
#include "engine/fields/StoredDictionary.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"
#include "engine/ui/UiEvents.h"
#include "game/flow/DialogueLesson.h"

namespace quib {

/// A flip-book that explains the battle in pictures during a dialogue. It lies beside the field, or in the
/// middle with the rest of the screen dimmed. A touch presses the button that it explains.
class TutoWindow : public Component, public DialogueLesson, public PointerClickHandler {
public:
    void ChangeTutoWindow(std::string_view tutoWindow, bool backgroundActive) override;
    void OnPointerClick(const PointerEvent& event) override;
    /// Whether a lesson lies beside the field, for as long as the player tries out what it says.
    bool IsBesideField() const;
    /// The current topic, or null.
    const std::string* Topic() const;
    /// The only picture that is shown of the topic, such as "2". Empty for all.
    const std::string& Picture() const { return currentPicture; }
    /// The button to press for this topic, or null.
    Object* ButtonFor(const std::string& topic) const;

protected:
    void OnFrame() override;
    void OnDisabled() override;

private:
    bool CanBeTried() const;
    void Clear();
    void Place(bool backgroundActive);

    StoredDictionary<std::string, Ref<Object>> windows;       // by topic
    StoredDictionary<std::string, BattleUIElements> buttons;  // the button that a topic explains
    StoredDictionary<std::string, Ref<Object>> places;        // the object to press for a topic
    Ref<Object> background;
    Ref<Object> book;                         // contains the windows
    Ref<Object> besideField, overBackground;  // places for the book, which takes their width

    Ref<Object> currentTW;
    std::string currentPicture;

    BOOST_DESCRIBE_CLASS(TutoWindow, (Component), (), (),
                         (windows, buttons, places, background, book, besideField, overBackground))
};

}  // namespace quib
