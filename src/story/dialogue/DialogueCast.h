#pragma once

#include <string>
#include <string_view>

#include "core/Engine.h"
#include "engine/data/Asset.h"
#include "engine/fields/StoredDictionary.h"
#include "engine/references/Ref.h"

namespace engine {
class Sprite;
}

namespace quib {

class SoundDef;

/// How a speaker looks and sounds in a dialogue.
struct Speaker {
    /// How the paths of the head's pictures begin: "interface/head-quib-" + expression + ".svg". Empty for
    /// speakers without a head.
    std::string head;
    Ref<SoundDef> voice;
    std::string profileName = "default";  // chooses the sounds of a TypingStyle's effects
    std::string window = "regular";       // bubble type for lines that don't choose one

    BOOST_DESCRIBE_CLASS(Speaker, (), (head, voice, profileName, window), (), ())
};

/// All speakers, by the names used in scripts.
class DialogueCast : public Asset {
public:
    /// Speakers who aren't listed use the entry "default".
    const Speaker& Find(std::string_view name) const;

    /// Falls back to the normal expression. Null if the speaker has no pictures.
    Ref<Sprite> HeadOf(std::string_view name, std::string_view expression) const;

    StoredDictionary<std::string, Speaker> speakers;

private:
    BOOST_DESCRIBE_CLASS(DialogueCast, (Asset), (speakers), (), ())
};

}  // namespace quib
