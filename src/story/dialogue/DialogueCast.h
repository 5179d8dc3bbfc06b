#pragma once

#include <string>
#include <string_view>

#include "core/data/StoredDictionary.h"
#include "engine/data/Asset.h"
#include "engine/references/Ref.h"

namespace engine {
class Sprite;
}

namespace quib {

class SoundDef;

/// How a speaker looks and sounds in a dialogue.
struct Speaker {
    std::string head;  // "interface/head-quib-" and an expression and ".svg" are his pictures; none: unseen
    Ref<SoundDef> voice;
    std::string window = "regular";  // the bubble of lines that don't ask for another one

    BOOST_DESCRIBE_CLASS(Speaker, (), (head, voice, window), (), ())
};

/// All speakers, by the names that scripts give them.
class DialogueCast : public Asset {
public:
    /// The one called "default" for everybody who isn't listed.
    const Speaker& Find(std::string_view name) const;

    /// None if there is no such picture.
    Ref<Sprite> HeadOf(std::string_view name, std::string_view expression) const;

    StoredDictionary<std::string, Speaker> speakers;

private:
    BOOST_DESCRIBE_CLASS(DialogueCast, (Asset), (speakers), (), ())
};

}  // namespace quib
