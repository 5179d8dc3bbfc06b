/*
 * Holds one state per clip and writes the values of the playing ones into fields and a picture.
 * Binding a clip resolves its curves to entries in one list shared by all clips. Advance() moves
 * the clocks and announces the coming show; Show() then writes values, restores what no clip moves
 * any more, tells the components and calls the events last. Hooks and events may play or forget
 * clips meanwhile, which is why some loops go by index.
 */
#include "engine/animation/Animator.h"

#include <algorithm>

#include "engine/animation/AnimatedField.h"
#include "engine/animation/AnimatedSprite.h"
#include "engine/animation/Animators.h"
#include "engine/animation/ClipCall.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"

namespace engine {

REGISTER_COMPONENT(Animator)

Animator::Animator() = default;
// Defined here because the header only declares AnimatedField and AnimatedSprite, and destroying a
// unique_ptr needs the complete type.
Animator::~Animator() = default;

double Animator::Now() const {
    return World::Current().time.AtFrameStart(ignoresTimeScale ? Clock::Unscaled : Clock::Scaled);
}

void Animator::SetIgnoresTimeScale(bool value) {
    ignoresTimeScale = value;
    // The two clocks may differ widely, and a step measured across them would make clips jump.
    StartClock();
}

/// Clips count their time from now.
void Animator::StartClock() {
    for (auto& state : states)
        state->lastNow = Now();
}

void Animator::OnEnabled() {
    StartClock();
    World::Current().Part<Animators>().Add(*this);
}

ClipState& Animator::StateOf(const SpriteClip& clip) {
    for (auto& state : states)
        if (state->Clip() == &clip) return *state;
    ClipState& state = *states.emplace_back(new ClipState(*this, clip));
    Bind(state);
    return state;
}

ClipState& Animator::Play(const SpriteClip& clip, bool loops, float speed) {
    for (auto& state : states)
        state->Stop();
    ClipState& state = StateOf(clip);
    state.Play(loops, speed);
    return state;
}

void Animator::Forget() {
    // Moved rather than freed: Show() may hold a reference to one while a hook calls this. The
    // fields and the sprite stay, so ResetFields() still works afterwards.
    for (auto& state : states)
        forgotten.push_back(std::move(state));
    states.clear();
}

void Animator::Bind(ClipState& state) {
    if (state.Clip()->HasSprites() && !sprite) {
        sprite = std::make_unique<AnimatedSprite>(Owner());
        Check(sprite->IsFound(), "{0}: nothing there shows the pictures of {1}", Owner().Path(),
              state.Clip()->Path());
    }
    for (const FieldCurve& curve : state.Clip()->Curves()) {
        int index = FindField(*state.Clip(), curve);
        if (index >= 0) state.fields.push_back({index, &curve});
    }
}

/// Several clips may change the same field, which still has a single original value.
int Animator::FindField(const SpriteClip& clip, const FieldCurve& curve) {
    // Reads the field's present value as its original. If the field is already known, this new
    // object is dropped; otherwise a value of 0.3 set by an earlier clip would replace the true
    // original of 1.
    std::unique_ptr<AnimatedField> found = AnimatedField::Find(Owner(), curve, clip.Path());
    if (!found) return -1;
    auto isKnown = [&](const KnownField& known) { return known.field->IsSameAs(*found); };
    size_t index = std::find_if(fields.begin(), fields.end(), isKnown) - fields.begin();
    if (index == fields.size()) fields.emplace_back().field = std::move(found);
    return int(index);
}

void Animator::Advance() {
    forgotten.clear();
    bool hasEnded = false;
    double now = Now();
    // No short circuit here: each state has to take up the new time, even after one has ended.
    for (auto& state : states)
        hasEnded |= state->Advance(now);
    // However long the frame was, a clip's end is seen before another one replaces it.
    if (hasEnded) Show();
    OnBeforeShowing();
}

void Animator::Show() {
    auto isPlaying = [](const auto& state) { return state->IsPlaying(); };
    // With nothing playing the marks stay as they are, so the last values remain until another
    // clip plays, which restores those it doesn't move.
    if (std::none_of(states.begin(), states.end(), isPlaying)) return;
    for (KnownField& known : fields)
        known.wasMoved = std::exchange(known.isMoved, false);

    std::vector<const ClipEvent*> passed;
    const ClipState* withPicture = nullptr;
    // By index: switching objects on or off runs hooks, which may play other clips.
    for (size_t i = 0; i < states.size(); ++i) {
        ClipState& state = *states[i];
        if (!state.IsPlaying()) continue;
        SetFields(state);
        if (state.Clip()->HasSprites()) withPicture = &state;
        state.TakeEvents(passed);
    }
    if (sprite) withPicture ? sprite->Show(*withPicture) : sprite->Reset();
    // Restores what an earlier clip has changed and these don't.
    for (size_t i = 0; i < fields.size(); ++i)
        if (fields[i].wasMoved && !fields[i].isMoved) fields[i].field->Reset();

    NotifyComponents();
    for (const ClipEvent* event : passed)
        if (IsActiveAndEnabled())
            CallOnComponents(Owner(), event->call, {event->number, event->text, event->asset.Get()});
}

void Animator::SetFields(const ClipState& state) {
    const SpriteClip& clip = *state.Clip();
    // A position of 0.25 s with frames of 0.1 s gives 2.5, so curves are evaluated between frames
    // too.
    double frame = state.Position() / clip.FrameLength();
    for (const ClipState::MovedField& moved : state.fields) {
        float value[4];
        moved.curve->At(frame, clip.Frames(), clip.Loops(), value);
        fields[moved.index].isMoved = true;
        fields[moved.index].field->Set(value);
    }
}

/// Tells each component once, even if several of its fields were set.
void Animator::NotifyComponents() const {
    std::vector<AnimatedComponent*> told;
    auto tell = [&](AnimatedComponent* listener) {
        if (!listener || std::find(told.begin(), told.end(), listener) != told.end()) return;
        told.push_back(listener);
        try {
            listener->OnAnimated();
        } catch (...) {
            LogCurrentException(dynamic_cast<Component*>(listener), "OnAnimated");
        }
    };
    if (sprite) tell(sprite->Listener());
    // Restored fields count as well: their component has to react to the original value.
    for (size_t i = 0; i < fields.size(); ++i)
        if (fields[i].isMoved || fields[i].wasMoved) tell(fields[i].field->Listener());
}

void Animator::ResetFields() {
    if (sprite) sprite->Reset();
    for (size_t i = 0; i < fields.size(); ++i) {
        fields[i].isMoved = true;
        fields[i].field->Reset();
    }
    NotifyComponents();
}

}  // namespace engine
