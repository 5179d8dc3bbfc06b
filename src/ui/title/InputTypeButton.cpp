/*
 * Deactivates its own object on enabling unless the title's tutorials include every flag of
 * inputType; None therefore stays visible.
 */
#include "ui/title/InputTypeButton.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "ui/title/StartSceneManager.h"

namespace quib {

REGISTER_COMPONENT(InputTypeButton)

void InputTypeButton::OnEnabled() {
    const StartSceneManager* title = StartSceneManager::Main();
    if (title && (inputType & title->Tutorials()) != inputType) Owner().SetActive(false);
}

}  // namespace quib
