#pragma once

#include "game/catalog/DialogueReference.h"
#include "input/InputTypeForLessons.h"

namespace quib {

/// The controls for which the level explains itself: those the player has chosen, or else the ones he uses.
inline InputType CurrentControls() {
    const InputManager* input = InputManager::Main();
    if (!input) return InputType::Undefined;
    const InputType chosen = input->TutorialInputType();
    return chosen != InputType::Undefined ? chosen : input->CurrentInputType();
}

/// The same for lessons, which teach mouse players to drag and tap.
inline InputType LessonControls() {
    return InputTypeForLessons(CurrentControls());
}

}  // namespace quib
