#pragma once

#include <string>

#include "battle/flow/display/BattleUIElements.h"
#include "core/data/StoredDictionary.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"
#include "engine/ui/UiEvents.h"
#include "game/flow/DialogueLesson.h"

namespace quib {

/// A flip-book that explains the battle in pictures during a dialogue. It lies beside the field, or, with
/// the rest of the screen dimmed, in the middle. A touch shows the button that it is about.
class TutoWindow : public Component, public DialogueLesson, public PointerClickHandler {
public:
    void ChangeTutoWindow(std::string_view tutoWindow, bool backgroundActive) override;
    bool IsAboutCamera() const override;
    void OnPointerClick(const PointerEvent& event) override;
    /// There is a lesson in the corner of the field, for as long as the player tries out what it says.
    bool IsBesideField() const;
    /// The topic that is shown now, or none.
    const std::string* Topic() const;
    /// The button to press for this topic, or none.
    Object* ButtonFor(const std::string& topic) const;

protected:
    void OnFrame() override;
    void OnDisabled() override;

private:
    bool CanBeTried() const;
    void Clear();
    void Place(bool backgroundActive);

    StoredDictionary<std::string, Ref<Object>> windows;       // by topic
    StoredDictionary<std::string, BattleUIElements> buttons;  // of which some of them speak
    StoredDictionary<std::string, Ref<Object>> places;        // where one presses those
    Ref<Object> background;
    Ref<Object> book;                         // that has the windows in it
    Ref<Object> besideField, overBackground;  // the places in which it lies, as wide as they are

    Ref<Object> currentTW;

    BOOST_DESCRIBE_CLASS(TutoWindow, (Component), (), (),
                         (windows, buttons, places, background, book, besideField, overBackground))
};

}  // namespace quib
