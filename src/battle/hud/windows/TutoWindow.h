#pragma once

#include <string>

#include "core/data/StoredDictionary.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"
#include "game/flow/DialogueLesson.h"

namespace quib {

/// A flip-book that explains the battle in pictures while somebody talks. It lies beside the field, or, with
/// the rest of the screen dimmed, in the middle.
class TutoWindow : public Component, public DialogueLesson {
public:
    void ChangeTutoWindow(std::string_view tutoWindow, bool backgroundActive) override;
    /// There is a lesson in the corner of the field, for as long as the player tries out what it says.
    bool IsBesideField() const;

protected:
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Clear();
    void Place(bool backgroundActive);

    StoredDictionary<std::string, Ref<Object>> windows;  // by topic
    Ref<Object> background;
    Ref<Object> book;                         // that has the windows in it
    Ref<Object> besideField, overBackground;  // the places in which it lies, as wide as they are

    Ref<Object> currentTW;

    BOOST_DESCRIBE_CLASS(TutoWindow, (Component), (), (),
                         (windows, background, book, besideField, overBackground))
};

}  // namespace quib
