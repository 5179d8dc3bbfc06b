/*
 * Looks up an effect's sound by the speaker's profile and a typing speed by its name in scripts.
 */
#include "story/dialogue/TypingStyle.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

REGISTER_ASSET(TypingStyle)

Ref<SoundDef> CharactersEffect::SoundFor(std::string_view profileName) const {
    // If a profile is listed twice, its first entry counts.
    const auto own = std::ranges::find(soundProfiles, profileName, &CharacterEffectSoundProfile::profileName);
    return own == soundProfiles.end() ? nullptr : own->sound;
}

float TypingStyle::SpeedNamed(std::string_view name) const {
    if (name == "normal") return dialogtypeSpeedNormal;
    if (name == "slow") return dialogtypeSpeedSlow;
    if (name == "superSlow") return dialogtypeSpeedSuperSlow;
    if (name == "fast") return dialogtypeSpeedFast;
    // Typewriter::Begin takes a speed of 0 as everything at once, so callers that want typing must
    // replace it.
    return 0;
}

}  // namespace quib
