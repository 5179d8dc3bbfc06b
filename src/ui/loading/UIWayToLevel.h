#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "core/Engine.h"
#include "core/data/StoredDictionary.h"
#include "engine/animation/SpriteClip.h"
#include "engine/events/Multicast.h"
#include "engine/frame/World.h"
#include "engine/ui/LocalizedText.h"
#include "engine/ui/UiImage.h"

namespace quib {

class BattleLevel;

/// The way from a level that was won to the next one, which the heroes walk while that is loaded. It asks who
/// they are, and the code that loads the level answers:
///
///     WhileEnabled(World::Current().Part<UIWayToLevel::Question>().OnAsked, &Guide::Show);
class UIWayToLevel : public UiComponent {
public:
    struct Way {
        Ref<BattleLevel> from, to;
        std::vector<Ref<SpriteClip>> walkers;  // how they walk, the first one ahead
    };
    struct Question : WorldPart {
        Multicast<Way&> OnAsked;
    };

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    glm::vec2 PlaceAt(float share) const;

    Ref<UiImage> sky, fromIsland, toIsland;
    StoredDictionary<std::string, Ref<Sprite>> skies;  // by chapter
    Ref<LocalizedText> levelName;
    std::vector<Ref<UiImage>> walkers;
    std::vector<glm::vec2> trail;  // evenly along it, from the lower left corner
    float seconds = 1.6f;
    float distance = 0.2f;  // between two of them, of the whole trail

    float walked = 0;  // of the first one, of the whole trail

    BOOST_DESCRIBE_CLASS(UIWayToLevel, (UiComponent), (), (),
                         (sky, skies, fromIsland, toIsland, levelName, walkers, trail, seconds, distance))
};

}  // namespace quib
