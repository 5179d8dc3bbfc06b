/*
 * Offers the answers to a question on a fixed set of buttons and reports the chosen one.
 * RunOptions fills the buttons and starts Present, which reveals them one by one; SelectOption
 * passes the choice to the stored handler and closes the question. Hide is the common reset
 * before, between and after questions.
 */
#include "story/dialogue/DialogueOptions.h"

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "story/dialogue/DialogueSystem.h"
#include "story/dialogue/UIDialogueOption.h"

namespace quib {

REGISTER_COMPONENT(DialogueOptions)

void DialogueOptions::DialogueStarted() {
    Hide();
}

void DialogueOptions::Hide() {
    waitingForOptionSelection = false;
    // Stopped before the buttons are hidden, or the routine could show further ones afterwards.
    presenting.Stop();
    for (const Ref<UIDialogueOption>& button : optionButtons)
        button->Owner().SetActive(false);
}

void DialogueOptions::RunOptions(std::span<const DialogueOption> options, OptionAnswer selected) {
    Hide();
    offered = 0;
    for (const DialogueOption& option : options) {
        if (!option.isAvailable) continue;
        // Counts available options only, and is also the index of the next free button.
        if (offered == optionButtons.size()) {
            LogWarning(
                "There are more options to present than there are buttons to present them in. Only the first "
                "{0} options will be shown.",
                offered);
            break;
        }
        optionButtons[offered]->Fill(*this, option);
        ++offered;
    }
    waitingForOptionSelection = true;
    askedAt = World::Current().time.Exact(Clock::Unscaled);
    currentOptionSelectionHandler = selected;
    DialogueSystem::Instance()->SetIsRunningOptions(true);
    Start(Present(), presenting);
}

Routine DialogueOptions::Present() {
    for (size_t i = 0; i < offered; ++i) {
        optionButtons[i]->Owner().SetActive(true);
        // With 0.08 seconds between them, three answers appear at about 0, 0.08 and 0.16 seconds.
        co_await Wait::ForUnscaledSeconds(secondsBetween);
    }
}

void DialogueOptions::SelectOption(int optionID) {
    DialogueSystem& system = *DialogueSystem::Instance();
    if (!waitingForOptionSelection)
        return LogWarning("An option was selected, but the dialogue UI was not expecting it.");
    // A press that comes too early is dropped, but the question stays open for the next one.
    if (World::Current().time.Exact(Clock::Unscaled) < askedAt + ignoreInputFor) return;
    // Everything is reset before the handler runs, so that a question it asks at once isn't hidden
    // again.
    Hide();
    system.SetIsRunningOptions(false);
    currentOptionSelectionHandler(optionID);
}

}  // namespace quib
