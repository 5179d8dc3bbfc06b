#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/routines/Routine.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"

namespace quib {

class ObjectiveElement;

/// Says in a corner, for a moment, what is to be done now, or that it is done. The battle goes
/// on meanwhile; what comes at the same time is said one after the other.
class UIObjectivePopup : public UiComponent {
public:
    void Say(const ObjectiveElement& objective, bool isReached);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Word {
        std::string text;
        Ref<Sprite> picture;
    };
    Routine Show();

    Ref<Object> label;
    Ref<UiText> text;
    Ref<UiImage> picture;
    Ref<Sprite> goal, goalReached, extra, extraReached;
    float seconds = 1.3f;  // for each

    std::vector<Word> words;  // still to be said
    RoutineHandle showing;

    BOOST_DESCRIBE_CLASS(UIObjectivePopup, (UiComponent), (), (),
                         (label, text, picture, goal, goalReached, extra, extraReached, seconds))
};

}  // namespace quib
