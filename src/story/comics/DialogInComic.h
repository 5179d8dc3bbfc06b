#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "presentation/effects/ComicLine.h"
#include "story/dialogue/Typewriter.h"

namespace quib {

/// The line in a comic's bubble: types out the UiText beside it.
class DialogInComic : public Component, public ComicLine {
public:
    void AllowTyping() override;
    /// Begins to type. The comic calls it when the bubble appears.
    void WriteLine();
    /// Shows what was hidden until the text begins. Called each frame, as that may be the line's own bubble.
    void ShowIfDue();
    bool IsTyping() const { return isTyping; }
    void FinishTyping();

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void ShowLinked(bool value);
    void Begin();
    void Play(const Ref<SoundDef>& sound);

    float typewriterEffectSpeed = 50;
    std::string soundProfileName = "kid";     // the speaker's name in the dialogue cast
    float delayBeforeTextDisplay = -1;        // in seconds; negative for none
    std::vector<Ref<Object>> linkedToTextGO;  // hidden until the text begins
    Ref<Object> buttonEndline;                // shown once the line is complete

    Typewriter typewriter;
    bool isTyping = false;
    bool hasText = false;  // the typewriter knows it
    double startsAt = 0;

    BOOST_DESCRIBE_CLASS(DialogInComic, (Component), (), (),
                         (typewriterEffectSpeed, soundProfileName, delayBeforeTextDisplay, linkedToTextGO,
                          buttonEndline))
};

}  // namespace quib
