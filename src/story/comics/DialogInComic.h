#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "story/dialogue/Typewriter.h"

namespace quib {

/// Types the UiText beside it as soon as its bubble appears.
class DialogInComic : public Component {
public:
    bool IsTyping() const { return isTyping; }
    void FinishTyping();

protected:
    void OnEnabled() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void ShowLinked(bool value);
    void Begin();
    void Play(const Ref<SoundDef>& sound);

    float typewriterEffectSpeed = 50;
    std::string soundProfileName = "kid";     // who speaks, by the name that dialogues give him
    float delayBeforeTextDisplay = -1;        // in seconds; below 0 none
    std::vector<Ref<Object>> linkedToTextGO;  // hidden until then
    Ref<Object> buttonEndline;                // shown when the line is complete

    Typewriter typewriter;
    bool isTyping = false;
    double startsAt = 0;

    BOOST_DESCRIBE_CLASS(DialogInComic, (Component), (), (),
                         (typewriterEffectSpeed, soundProfileName, delayBeforeTextDisplay, linkedToTextGO,
                          buttonEndline))
};

}  // namespace quib
