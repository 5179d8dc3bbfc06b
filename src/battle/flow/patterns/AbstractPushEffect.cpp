#include "battle/flow/patterns/AbstractPushEffect.h"

#include <algorithm>

#include "battle/flow/patterns/LineWalk.h"
#include "battle/grid/elements/ElementPushing.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/HitpointsModule.h"
#include "core/routines/Waiter.h"

namespace quib {

BlockResult AbstractPushEffect::Aim(DistanceContext& context) const {
    LineWalk line(context, blockedBy, TypeOfDamage());
    while (line.Next()) {
    }
    context.distance = line.Index();
    return line.AllFound();
}

void AbstractPushEffect::Mark(DistanceContext& context) {
    const BlockResult found = Aim(context);
    if (context.distance < 0) return;
    context.CheckTarget(found);
    for (int i = 0; i <= context.distance; ++i)
        MarkCell(context, context.CoordsOnLine(i));
}

AbstractCellEffect::EffectCheckResult AbstractPushEffect::Check(DistanceContext& context) {
    const BlockResult found = Aim(context);
    return context.distance < 0 ? EffectCheckResult::NeverExecute : context.CheckTarget(found);
}

/// Another part of the same attack strikes him down before he can be pushed.
static bool WillFallFirst(const AbstractCellEffect::Context& context, const Cell& cell,
                          const MovingElement& moving) {
    return moving.Hitpoints() && std::ranges::any_of(cell.Marks(), [&](const Ref<CellMark>& mark) {
               return mark->tag == MarkTag::Attack && mark->element == context.element &&
                      mark->damage >= moving.Hitpoints()->Hitpoints();
           });
}

bool AbstractPushEffect::WillPushInto(const Context& context, const Cell& cell) const {
    const auto& line = dynamic_cast<const DistanceContext&>(context);
    for (int i = 0; i <= line.distance; ++i) {
        const Cell* from = line.CellAt(line.CoordsOnLine(i));
        if (!from) continue;
        for (const Ref<CellElement>& element : from->Elements()) {
            auto* moving = dynamic_cast<MovingElement*>(element.Get());
            if (!moving || moving->Is(ElementKind::Player | ElementKind::PlayerGhost) ||
                WillFallFirst(context, *from, *moving))
                continue;
            const PushConfig* config = ElementPushing::FindPushConfig(push, moving->weight);
            if (config && ElementPushing::FindBump(*moving, *config, line.direction) == &cell) return true;
        }
    }
    return false;
}

void AbstractPushEffect::Meet(const DistanceContext& context, const Cell& cell, Pushes& pushes) const {
    const bool isFromHero = context.element && context.element->Is(ElementKind::Player);
    for (const Ref<CellElement>& element : EnumeratePooledCopy(cell.Elements())) {
        if (!element || (isFromHero && element->Is(ElementKind::Player | ElementKind::PlayerGhost))) continue;
        if (auto* moving = dynamic_cast<MovingElement*>(element.Get())) {
            if (moving->IsBeingPushed() || std::ranges::find(pushes.pushed, element) != pushes.pushed.end())
                continue;
            if (const PushConfig* config = ElementPushing::FindPushConfig(push, moving->weight)) {
                pushes.pushed.push_back(element);
                pushes.routines.push_back(
                    ElementPushing::Push(moving, context.element, *config, context.direction));
                continue;
            }
        }
        if (unpushableDamage <= 0) continue;
        if (Routine reaction = context.DamageTarget(*element, unpushableDamage, TypeOfDamage()))
            pushes.routines.push_back(std::move(reaction));
    }
}

Routine AbstractPushEffect::PushAll(const DistanceContext& context, Pushes pushes) {
    return pushes.routines.empty() ? Routine()
                                   : Waiter::ForAllEnumerator(*context.grid, std::move(pushes.routines));
}

}  // namespace quib
