/*
 * Turns queued triggers into clips on the animator, starting at most one per call of PlayNext,
 * which is tied to OnBeforeShowing while the component is enabled. SetTrigger and ResetTrigger
 * only edit the queue, while clearing a flag whose clip is playing goes straight back to
 * PlayStart. The pointer to the playing entry leads into the list of clips, so that list mustn't
 * change while one is in use.
 */
#include "spare/effects/TriggeredClips.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"

namespace engine {

REGISTER_COMPONENT(TriggeredClips)

void TriggeredClips::OnCreated() {
    animator = Get<Animator>();
    if (!animator) animator = &Owner().Add<Animator>();
}

void TriggeredClips::OnEnabled() {
    if (!animator) return;
    WhileEnabled(animator->OnBeforeShowing, &TriggeredClips::PlayNext);
    if (!animator->keepsState || !hasStarted) PlayStart();
}

void TriggeredClips::PlayStart() {
    hasStarted = true;
    playing = nullptr;
    waiting.clear();
    if (start) {
        animator->Play(*start, start->Loops());
    } else {
        animator->Forget();
        animator->ResetFields();
    }
}

void TriggeredClips::SetTrigger(std::string_view name) {
    // Removing it first keeps a name in the queue once; setting it again moves it to the back.
    ResetTrigger(name);
    waiting.emplace_back(name);
}

void TriggeredClips::ResetTrigger(std::string_view name) {
    std::erase(waiting, name);
}

void TriggeredClips::SetFlag(std::string_view name, bool value) {
    if (value) return SetTrigger(name);
    ResetTrigger(name);
    // PlayStart also empties the queue, so other waiting triggers are dropped.
    if (playing && playing->trigger == name) PlayStart();
}

void TriggeredClips::PlayNext() {
    while (!waiting.empty()) {
        // The trigger stays queued and is tried again in the next call.
        if (playing && playing->playsToEnd && !animator->StateOf(*playing->clip).IsOver()) return;
        std::string trigger = waiting.front();
        waiting.erase(waiting.begin());
        auto entry = std::find_if(clips.begin(), clips.end(),
                                  [&](const Entry& one) { return one.trigger == trigger; });
        if (entry == clips.end() || !entry->clip) continue;  // not every control has a clip for every state
        playing = &*entry;
        animator->Play(*entry->clip, entry->clip->Loops());
        return;
    }
}

}  // namespace engine
