#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/animation/SpriteClip.h"
#include "engine/events/Multicast.h"
#include "engine/fields/StoredDictionary.h"
#include "engine/frame/World.h"
#include "engine/ui/LocalizedText.h"
#include "engine/ui/UiImage.h"

namespace quib {

class BattleLevel;

/// Shown while the next level loads: the heroes walk from the island they have won to the next one. It asks
/// for the details through an event, which the code that loads the level answers:
///
///     WhileEnabled(World::Current().Part<UIWayToLevel::Question>().OnAsked, &Guide::Show);
class UIWayToLevel : public UiComponent {
public:
    struct Way {
        Ref<BattleLevel> from, to;
        std::vector<Ref<SpriteClip>> walkers;  // their walk animations, the leader first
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
    StoredDictionary<std::string, Ref<Sprite>> skies;  // keyed by chapter
    Ref<LocalizedText> levelName;
    std::vector<Ref<UiImage>> walkers;
    std::vector<glm::vec2> trail;  // evenly spaced points, measured from the lower left corner
    float seconds = 1.6f;
    float distance = 0.2f;  // between two walkers, as a fraction of the trail

    float walked = 0;  // progress of the leader, as a fraction of the trail

    BOOST_DESCRIBE_CLASS(UIWayToLevel, (UiComponent), (), (),
                         (sky, skies, fromIsland, toIsland, levelName, walkers, trail, seconds, distance))
};

}  // namespace quib
