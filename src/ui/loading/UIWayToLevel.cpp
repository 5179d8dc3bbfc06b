/*
 * Animates a row of walkers along a trail between two level pictures. Enabling asks for the
 * details through an event whose listeners fill in the Way by reference, then sets up pictures,
 * sky, name and walkers. Each frame advances the leader in unscaled time and places the others
 * behind it.
 */
#include "ui/loading/UIWayToLevel.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "presentation/animation/SpriteAnimationPlayer.h"

namespace quib {

REGISTER_COMPONENT(UIWayToLevel)

void UIWayToLevel::OnEnabled() {
    Way way;
    World::Current().Part<Question>().OnAsked(way);
    auto show = [](UiImage& image, const Ref<Sprite>& picture) {
        image.Owner().SetActive(bool(picture));
        if (picture) image.SetSprite(picture);
    };
    show(*fromIsland, way.from ? way.from->levelImage : nullptr);
    show(*toIsland, way.to ? way.to->levelImage : nullptr);
    const Ref<Sprite>* above = way.to && way.to->chapter ? skies.Find(way.to->chapter->identifier) : nullptr;
    if (sky && above) sky->SetSprite(*above);
    levelName->Owner().SetActive(bool(way.to));
    if (way.to) levelName->SetKey(way.to->identifier);
    for (size_t i = 0; i < walkers.size(); ++i) {
        // Image slots beyond the given walkers get no clip and are hidden.
        const Ref<SpriteClip> clip = i < way.walkers.size() ? way.walkers[i] : nullptr;
        show(*walkers[i], clip ? Ref(clip->SpriteAt(0)) : nullptr);
        if (!clip) continue;
        walkers[i]->SetNaturalSize();
        walkers[i]->Area().SetPivot(walkers[i]->GetSprite()->Pivot());  // stand on their feet
        walkers[i]->Get<SpriteAnimationPlayer>()->PlayIdle(clip);
    }
    walked = 0;
    // Places the walkers at once instead of leaving them where the last walk ended.
    OnFrame();
}

void UIWayToLevel::OnFrame() {
    walked = std::min(1.0f, walked + World::Current().time.Delta(Clock::Unscaled) / seconds);
    // With a distance of 0.2 and the leader at 0.5, the next two are at 0.3 and 0.1. Negative
    // shares wait at the start.
    for (size_t i = 0; i < walkers.size(); ++i)
        walkers[i]->Area().SetAnchoredPosition(PlaceAt(walked - distance * float(i)));
}

glm::vec2 UIWayToLevel::PlaceAt(float share) const {
    const float place = std::clamp(share, 0.0f, 1.0f) * float(trail.size() - 1);
    // Keeps a following point available at the very end: with 5 points, share 1 gives place 4,
    // segment 3 and a mix of 1, the last point. The trail needs at least two points.
    const size_t before = std::min(size_t(place), trail.size() - 2);
    return glm::mix(trail[before], trail[before + 1], place - float(before));
}

}  // namespace quib
