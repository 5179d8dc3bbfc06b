/*
 * Types out one line of a comic. WriteLine sets the start time, and OnFrame hands the text to the
 * typewriter once that has come, then reveals letters and plays the sounds it returns.
 * FinishTyping ends the line, called by OnFrame after the last letter or by the comic on a tap.
 * isTyping spans the whole time from WriteLine on, including the delay.
 */
#include "story/comics/DialogInComic.h"

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "engine/ui/UiText.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundDef.h"
#include "story/comics/ComicProcessor.h"
#include "story/dialogue/DialogueCast.h"
#include "story/dialogue/DialogueSystem.h"

namespace quib {

REGISTER_COMPONENT(DialogInComic)

void DialogInComic::AllowTyping() {
    if (auto* comic = Owner().GetInParents<ComicProcessor>()) comic->OnLineReady(*this);
}

void DialogInComic::OnEnabled() {
    if (isTyping) return;  // it was hidden with its bubble
    if (auto* text = Get<UiText>()) text->SetVisibleCharacters(0);
    if (buttonEndline) buttonEndline->SetActive(false);
    if (delayBeforeTextDisplay <= 0) return;
    // An object that contains this line is left alone here, as hiding it would disable the line
    // while it is being enabled. WriteLine hides it later.
    for (const Ref<Object>& object : linkedToTextGO)
        if (object && !Owner().IsBelow(*object)) object->SetActive(false);
}

void DialogInComic::WriteLine() {
    // False without a UiText, which keeps the methods that dereference it from getting that far.
    isTyping = Get<UiText>();
    hasText = false;
    // With a delay of -1 this lies a second in the past, so the line is due at once.
    startsAt = World::Current().time.Exact(Clock::Scaled) + delayBeforeTextDisplay;
    if (delayBeforeTextDisplay > 0) ShowLinked(false);
}

void DialogInComic::ShowIfDue() {
    if (isTyping && World::Current().time.Exact(Clock::Scaled) >= startsAt) ShowLinked(true);
}

void DialogInComic::Begin() {
    UiText& text = *Get<UiText>();
    const DialogueSystem* system = DialogueSystem::Instance();
    if (system) {
        const Speaker& speaker = system->Cast().Find(soundProfileName);
        typewriter.Begin(text.Layout().ParsedText(), system->Style(),
                         {.lettersPerSecond = typewriterEffectSpeed,
                          .voice = speaker.voice,
                          .profileName = speaker.profileName});
    }
    text.SetVisibleCharacters(typewriter.Visible());
}

void DialogInComic::OnFrame() {
    const Time& time = World::Current().time;
    if (!isTyping || time.Exact(Clock::Scaled) < startsAt) return;
    if (!std::exchange(hasText, true)) Begin();  // not earlier: the text may still have been translated
    for (const Ref<SoundDef>& sound : typewriter.Advance(time.Delta(Clock::Unscaled)))
        Play(sound);
    if (typewriter.IsDone()) return FinishTyping();
    Get<UiText>()->SetVisibleCharacters(typewriter.Visible());
}

void DialogInComic::FinishTyping() {
    if (!isTyping) return;
    // Has to come before isTyping is cleared: showing the line's own bubble can run OnEnabled,
    // which would otherwise take the line for a new one and hide the linked objects again.
    ShowLinked(true);
    isTyping = false;
    // A tap may come before the delay is over. The typewriter hasn't been given this line then, so
    // there is nothing to finish.
    if (hasText && !typewriter.IsDone()) Play(typewriter.Finish());
    Get<UiText>()->SetVisibleCharacters(-1);  // no limit, in case the language changes later
    if (buttonEndline) buttonEndline->SetActive(true);
}

void DialogInComic::ShowLinked(bool value) {
    for (const Ref<Object>& object : linkedToTextGO)
        if (object) object->SetActive(value);
}

void DialogInComic::Play(const Ref<SoundDef>& sound) {
    if (sound) Sound::Play(*this, sound.Get());
}

}  // namespace quib
