#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/data/Asset.h"
#include "engine/references/Ref.h"

namespace quib {

class SoundDef;

/// Where a speaker pauses, and what is heard there: after a comma, at three dots.
struct CharactersEffect {
    std::string characters;
    Ref<SoundDef> sound;  // none: these characters are silent
    float pauseSeconds = 0;
    bool pauseSecondsPerCharacter = false;  // and not only after the last one

    BOOST_DESCRIBE_CLASS(CharactersEffect, (), (characters, sound, pauseSeconds, pauseSecondsPerCharacter),
                         (), ())
};

/// How lines are typed. Speeds are letters a second.
class TypingStyle : public Asset {
public:
    /// The speed that a line asks for by name; 0 if there is none of this name.
    float SpeedNamed(std::string_view name) const;

    float dialogtypeSpeedNormal = 50;
    float dialogtypeSpeedSlow = 20;
    float dialogtypeSpeedSuperSlow = 10;
    float dialogtypeSpeedFast = 80;
    int defaultCharacterNumberBetweenSound = 2;  // letters without a sound between two with one
    // The first ones that fit count.
    std::vector<CharactersEffect> inlineCharactersEffects;
    std::vector<CharactersEffect> endingCharactersEffects;  // of a line

private:
    BOOST_DESCRIBE_CLASS(TypingStyle, (Asset),
                         (dialogtypeSpeedNormal, dialogtypeSpeedSlow, dialogtypeSpeedSuperSlow,
                          dialogtypeSpeedFast, defaultCharacterNumberBetweenSound, inlineCharactersEffects,
                          endingCharactersEffects),
                         (), ())
};

}  // namespace quib
