/*
 * Joins a dialogue with an interaction that a marker in the dialogue can run. Play clears
 * wasExecuted and MarkerCoroutine sets it, so Play runs the interaction itself afterwards only if
 * no marker has done so.
 */
#include "adventure/house/AdventureInteraction.h"

namespace quib {
namespace {

/// Registers the interaction as a dialogue marker for the length of a scope.
class Findable {
public:
    explicit Findable(AdventureInteraction& interaction) : interaction(&interaction) {
        DialogueMarkers::Current().Register(interaction);
    }
    ~Findable() {
        if (interaction) DialogueMarkers::Current().Unregister(*interaction);
    }
    // A copy would unregister the same interaction a second time.
    Findable(const Findable&) = delete;

private:
    // Becomes null if the interaction is destroyed during the dialogue, and the destructor then
    // leaves it out.
    Ref<AdventureInteraction> interaction;
};

}  // namespace

Routine AdventureInteraction::Play(Ref<AdventureInteraction> interaction, DialogueReference dialogue,
                                   DialoguePlayer::Skip skip, bool isAtTop, Dialogue how) {
    if (!interaction || !interaction->IsActiveAndEnabled()) {
        co_await AwaitIfAny(PlayDialogue(dialogue, skip, isAtTop));
        co_return;
    }
    interaction->wasExecuted = false;
    // Prepare is called in either case; when it succeeds, the dialogue is left out unless how
    // demands it.
    if (!interaction->Prepare() || how == Dialogue::IsPlayed) {
        const Findable findable(*interaction);
        co_await AwaitIfAny(PlayDialogue(dialogue, skip, isAtTop));
    }
    if (interaction && interaction->IsActiveAndEnabled() && !interaction->wasExecuted)
        co_await AwaitIfAny(interaction->MarkerCoroutine());
}

const std::string& AdventureInteraction::MarkerId() const {
    static const std::string id = "AdventureInteraction";
    return id;
}

Routine AdventureInteraction::MarkerCoroutine() {
    // Set at the call itself, before the routine returned by Interact is awaited.
    wasExecuted = true;
    return Interact();
}

}  // namespace quib
