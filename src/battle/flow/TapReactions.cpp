/*
 * Finds out what has been tapped and lets it react. Answer looks for an element whose picture
 * covers the point, and only without one for the cell below, which replies with a sound and dust.
 * Nod chooses the reaction of an element by its kind, its sleep and the phase, and Move shakes its
 * picture.
 */
#include "battle/flow/TapReactions.h"

#include <cmath>
#include <glm/gtc/quaternion.hpp>

#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/rendering/FigureShape.h"
#include "battle/grid/rendering/GridFloor.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"
#include "presentation/audio/Sound.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(TapReactions)

/// The element in front covers the others.
static CellElement* FindAt(const Grid& grid, glm::vec3 place) {
    CellElement* found = nullptr;
    float front = INFINITY;
    for (const Ref<CellElement>& element : Battle().AllElements()) {
        if (element->CurrentGrid() != &grid) continue;
        const SpriteRenderer* picture = SpriteRendererOf(*element);
        const float row = grid.LocalPointForCell(*element->MainCell()).y;
        // The lower row is in front: of two pictures in rows 2 and 1 that both cover the point,
        // the one in row 1 is found. In the same row, the first one stays.
        if (row >= front || !picture || !CoversPoint(*picture, place)) continue;
        found = element.Get();
        front = row;
    }
    return found;
}

void TapReactions::Answer(glm::vec3 place) {
    Grid* grid = Battle().CurrentGrid();
    if (!grid) return;
    if (CellElement* touched = FindAt(*grid, place)) return Nod(*touched);
    const Cell* cell = grid->CellForWorldPoint(place);
    if (!cell || !cell->enabled) return;
    const auto* paving = grid->Get<GridFloor>();
    Sound::Play(*this, paving && paving->steps ? paving->steps.Get() : floor.Get());
    const Ref<Object> dust = paving && paving->dust ? paving->dust : floorEffect;
    if (dust) grid->InstantiateInCell(*dust, cell->coords);
}

/// Heroes hop, because they are the ones that can be moved. All others only wobble.
static void Move(Object& picture, bool isHero) {
    const char* property = isHero ? "localPosition" : "localEulerAngles";
    // Must come before the resting place is read. A second tap during a hop would otherwise take a
    // point in mid-air for it, and the picture would drift away.
    Animate::Finish(picture, property);
    const Transform& transform = picture.transform;
    const glm::vec3 rest =
        isHero ? transform.LocalPosition() : glm::degrees(glm::eulerAngles(transform.LocalRotation()));
    // Starts displaced and swings back: a hero resting at height 1 jumps to 1.3 at once and falls
    // back to 1.
    Animate::FromTo(picture, 0.6f, property, rest + (isHero ? glm::vec3(0, 0.3f, 0) : glm::vec3(0, 0, 9)),
                    rest)
        .Ease(isHero ? EasingType::Bounce : EasingType::Elastic, EasingDirection::Out);
}

void TapReactions::Nod(CellElement& touched) {
    AnimationModule* animation = touched.Animation();
    // Outside the planning nobody counts as idle, so a hero then doesn't answer at all, while
    // others still sound and wobble.
    const bool isIdle =
        animation && animation->IsIdle() && Battle().CurrentPhase() == Phase::PlayerPlanification;
    auto* hero = dynamic_cast<PlayerElement*>(&touched);
    const bool isMonster = touched.Is(ElementKind::Enemy);
    const bool isAsleep = isMonster && touched.Proximity() && !touched.Proximity()->IsAlerted();
    // A monster that is awake and idle replays its entrance instead of the sound and the wobble.
    if (isMonster && !isAsleep && isIdle && animation->animations.spawn.IsSet())
        return animation->PlayAnimation(AnimationType::Spawn);
    if (hero && isIdle)
        animation->PlayAnimation(hero->selectAnimation);
    else if (!hero)
        Sound::Play(*this, (isAsleep ? sleeper : thing).Get());
    // The picture is there, because FindAt passes over elements without one.
    if (!hero || isIdle) Move(SpriteRendererOf(touched)->Owner(), hero);
}

}  // namespace quib
