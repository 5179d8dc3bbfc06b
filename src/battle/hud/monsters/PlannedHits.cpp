#include "battle/hud/monsters/PlannedHits.h"

#include <algorithm>
#include <cmath>

#include "battle/flow/Battleground.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/elements/ElementPushing.h"
#include "battle/grid/field/Cell.h"
#include "battle/grid/modules/HitpointsModule.h"
#include "battle/grid/traversal/GridTraversal.h"
#include "engine/frame/Time.h"
#include "engine/frame/World.h"

namespace quib {

/// What covers several cells is still hit only once.
static ElementAttack PlannedAttack(PlayerElement& hero, CellElement& target) {
    ElementAttack attack{.origin = &hero, .attacker = &hero, .isProbe = true};
    const auto* moving = dynamic_cast<const MovingElement*>(&target);
    for (const Ref<Cell>& cell : target.AllCells())
        for (const Ref<CellMark>& mark : cell->Marks()) {
            if (!mark || mark->tag != MarkTag::Attack || mark->element != &hero) continue;
            if (mark->damage <= attack.damage || !target.ShouldShowTargetMark(*mark)) continue;
            if (moving && ElementPushing::FindPushConfig(mark->pushes, moving->weight)) continue;
            attack.damage = mark->damage;
            attack.damageType = mark->damageType;
        }
    const Cell* place = hero.GhostOrOwnCell();
    if (attack.damage > 0 && place)
        attack.direction =
            GridTraversal::DirectionTo(place->coords, target.MainCell()->coords, hero.GhostOrOwnDirection());
    return attack;
}

int PlannedDamage(CellElement& target) {
    const Battleground* battle = Battleground::Main();
    if (!battle || !target.MainCell() || !target.Hitpoints()) return 0;
    ElementAttack all;
    for (const Ref<PlayerElement>& hero : battle->heroes.All()) {
        if (!hero) continue;
        const ElementAttack attack = PlannedAttack(*hero, target);
        if (attack.damage <= 0 || WasIgnored(target.ReceiveAttack(attack))) continue;
        const int before = all.damage;
        all = attack;
        all.damage += before;
    }
    if (all.damage <= 0) return 0;
    const DamageResult result = target.ReceiveAttack(all);
    if (HasDied(result)) return std::max(all.damage, target.Hitpoints()->Hitpoints());
    return HasAny(result, DamageResult::Damaged | DamageResult::ShieldDamaged) ? all.damage : 0;
}

float Blinking() {
    return 0.55f + 0.45f * std::cos(World::Current().time.Now(Clock::Unscaled) * 7);
}

}  // namespace quib
