#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Engine.h"
#include "engine/data/Asset.h"
#include "engine/references/Ref.h"

namespace quib {

class SoundDef;

/// The sound of an effect for all speakers with this profile.
struct CharacterEffectSoundProfile {
    std::string profileName;
    Ref<SoundDef> sound;

    BOOST_DESCRIBE_CLASS(CharacterEffectSoundProfile, (), (profileName, sound), (), ())
};

/// A pause and a sound for certain characters, such as a comma or three dots.
struct CharactersEffect {
    std::string characters;
    std::vector<CharacterEffectSoundProfile> soundProfiles;  // other speakers are silent here
    float pauseSeconds = 0;
    bool pauseSecondsPerCharacter = false;  // rather than only after the last one

    /// Null if there is none for this profile.
    Ref<SoundDef> SoundFor(std::string_view profileName) const;

    BOOST_DESCRIBE_CLASS(CharactersEffect, (),
                         (characters, soundProfiles, pauseSeconds, pauseSecondsPerCharacter), (), ())
};

/// How lines are typed. Speeds are in letters per second.
class TypingStyle : public Asset {
public:
    /// The speed for a name used in scripts; 0 if the name is unknown.
    float SpeedNamed(std::string_view name) const;

    float dialogtypeSpeedNormal = 50;
    float dialogtypeSpeedSlow = 20;
    float dialogtypeSpeedSuperSlow = 10;
    float dialogtypeSpeedFast = 80;
    int defaultCharacterNumberBetweenSound = 2;  // silent letters between two sounds
    // Earlier entries win.
    std::vector<CharactersEffect> inlineCharactersEffects;
    std::vector<CharactersEffect> endingCharactersEffects;  // at the end of a line

private:
    BOOST_DESCRIBE_CLASS(TypingStyle, (Asset),
                         (dialogtypeSpeedNormal, dialogtypeSpeedSlow, dialogtypeSpeedSuperSlow,
                          dialogtypeSpeedFast, defaultCharacterNumberBetweenSound, inlineCharactersEffects,
                          endingCharactersEffects),
                         (), ())
};

}  // namespace quib
