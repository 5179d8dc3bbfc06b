/*
 * Looks up speakers by script name and builds the path of their head picture, with fallbacks for
 * unknown names and missing expressions.
 */
#include "story/dialogue/DialogueCast.h"

#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

REGISTER_ASSET(DialogueCast)

const Speaker& DialogueCast::Find(std::string_view name) const {
    // Static because a reference to it is returned. Its empty head makes HeadOf return null.
    static const Speaker nobody;
    const Speaker* speaker = speakers.Find(std::string(name));
    if (!speaker) speaker = speakers.Find("default");
    return speaker ? *speaker : nobody;
}

Ref<Sprite> DialogueCast::HeadOf(std::string_view name, std::string_view expression) const {
    const Speaker& speaker = Find(name);
    if (speaker.head.empty()) return nullptr;
    const Assets& assets = World::Current().assets;
    std::string path = speaker.head + std::string(expression) + ".svg";
    if (!assets.Has(path)) {
        LogWarning("Missing expression {0} for character {1}", expression, name);
        // For a missing "sad", "interface/head-quib-sad.svg" becomes
        // "interface/head-quib-normal.svg", which isn't checked in turn.
        path = speaker.head + "normal.svg";
    }
    return Assets::Get<Sprite>(path);
}

}  // namespace quib
