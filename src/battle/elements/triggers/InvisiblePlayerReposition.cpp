/*
 * Brings the chosen hero to this cell on any signal, on or off: along a path, by a glide or at
 * once. The first two take time, so they are handed to the signal for its sender to wait on.
 */
#include "battle/elements/triggers/InvisiblePlayerReposition.h"

#include <glm/geometric.hpp>

#include "battle/elements/Teleport.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(InvisiblePlayerReposition)

void InvisiblePlayerReposition::Receive(TriggerSignal& signal) {
    // Kept for ReportNeeds; once set, it stays set.
    receivedInitialSignal |= signal.initial;
    const HeroPair& heroes = HeroBattle::Current().heroes;
    PlayerElement* hero = player == PlayersType::Quib ? heroes.Quib() : heroes.Zendri();
    if (!hero || !hero->MainCell() || !MainCell())
        return LogWarning("Missing player {0} for repositioning.", NameOf(player));
    if (repositionType == RepositionType::movement) {
        const auto path = GridTraversal::DirectPath(hero->MainCell()->coords, MainCell()->coords, true);
        signal.WaitOnCoroutine(
            Start(hero->MoveAlongPath({path.begin(), path.end()}, hero->moveSpeed * moveSpeedMultiplier)));
    } else if (repositionType == RepositionType::direct && moveSpeed > 0) {
        signal.WaitOnCoroutine(Start(AnimateTo(hero)));
    } else {
        Teleport(*hero, *MainCell());
    }
}

Routine InvisiblePlayerReposition::AnimateTo(Ref<PlayerElement> hero) {
    hero->SetDirection({0, 1});
    // The distance sets the duration: 3 cells across and 4 up make 5, which take 2.5 seconds at
    // speed 2. In the same cell there is nothing to animate.
    const float cells = glm::distance(glm::vec2(hero->MainCell()->coords), glm::vec2(MainCell()->coords));
    if (cells > 0)
        co_await Animate::To(hero->Owner(), cells / moveSpeed, "localPosition",
                             CurrentGrid()->LocalPointForCell(*MainCell()))
            .Ease(EasingType::Quadratic, EasingDirection::Out)
            .WaitForTweenDuration();
    // The glide moves only the object; this puts the hero into the cell. Either may have gone
    // during the wait, so both are checked again.
    if (hero && MainCell()) MainCell()->AddElement(*hero);
}

void InvisiblePlayerReposition::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal>(*this);
    // Such a signal would move the hero as soon as the level begins.
    needs.Require(!receivedInitialSignal,
                  "what sets it off has a value, and does so when the level begins: it must be stateless");
}

}  // namespace quib
