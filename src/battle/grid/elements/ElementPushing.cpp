/*
 * Moves a pushed element one cell at a time. For each step, Push starts the slide, MeetThoseAhead
 * deals with the elements in the next cells, and the slide is then either committed or reset. A
 * reflector can turn the push around once, replacing the pusher, config and direction for the rest
 * of the way.
 */
#include "battle/grid/elements/ElementPushing.h"

#include <algorithm>

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/traversal/GridAreas.h"

namespace quib::ElementPushing {
namespace {

constexpr float reflectionPause = 0.075f;  // seconds, to show the contact

/// The result of bumping into everything next to the pushed element.
struct Meeting {
    bool isWayFree = false;
    Ref<CellElement> reflector{};
    PushConfig reflection{};  // how the reflector pushes back
};

Meeting MeetThoseAhead(MovingElement& moving, CellElement& pusher, const PushConfig& config,
                       glm::ivec2 direction) {
    Meeting meeting{.isWayFree = CheckNextCell(moving, direction)};
    bool hasKilled = false;
    auto meet = [&](CellElement& element) {
        // While the way is blocked, the first element to return a positive reflection distance
        // becomes the reflector and takes no bump damage here. Later ones are bumped as usual.
        if (!meeting.isWayFree && !meeting.reflector) {
            meeting.reflection = element.ReflectPush(moving, pusher, config);
            if (meeting.reflection.distance > 0) {
                meeting.reflector = &element;
                return;
            }
        }
        const DamageResult result =
            meeting.isWayFree
                ? element.ReceiveAttack(
                      {.damage = config.bumpDamage,
                       .damageType = config.bumpDamageType | DamageType::Crush | DamageType::Stun,
                       .origin = &pusher,
                       .attacker = &moving})
                : moving.ApplyBumpDamage(pusher, element, config.bumpDamage, config.bumpDamageType);
        hasKilled = hasKilled || HasDied(result);
    };
    for (const Cell* cell : GridTraversal::IterateNeighborCells(moving, direction))
        for (const Ref<CellElement>& element : EnumeratePooledCopy(cell->Elements()))
            if (element) meet(*element);
    // A death may have opened the way, so the cell is checked again and the push can go on. With a
    // reflector, the push turns back instead.
    if (hasKilled && !meeting.reflector) meeting.isWayFree = CheckNextCell(moving, direction);
    return meeting;
}

}  // namespace

const PushConfig* FindPushConfig(std::span<const PushConfig> configs, WeightClass weight) {
    const auto found = std::ranges::find(configs, weight, &PushConfig::weight);
    // Points into the caller's span, so it is valid only as long as those configs are.
    return found == configs.end() ? nullptr : &*found;
}

bool CheckNextCell(MovingElement& moving, glm::ivec2 direction) {
    if (!moving.MainCell()) return false;
    Cell* next = moving.CurrentGrid()->TryCellAt(moving.MainCell()->coords + direction);
    if (!next) return false;
    const GridTraversal::Cost cost = moving.CostForTraversingCell(*next, true);
    // An open cell isn't enough: one flagged CannotStop may be crossed, but the element couldn't
    // remain there.
    return !cost.IsClosed() && !HasAny(cost.flags, GridTraversal::CellFlags::CannotStop);
}

Routine Push(Ref<MovingElement> moving, Ref<CellElement> pusher, PushConfig config, glm::ivec2 direction) {
    // Asked again after waits and attacks, since the element may have died or left the grid
    // meanwhile.
    auto isOnGrid = [&] { return moving && moving->MainCell(); };
    if (!isOnGrid() || moving->IsBeingPushed()) co_return;
    moving->OnStartPush();
    bool wasReflected = false;
    for (int remaining = config.distance; remaining > 0;) {
        co_await moving->StartPushToNeighbor(direction, config);
        if (!isOnGrid()) co_return;
        if (!pusher) pusher = moving;  // the pusher has died in the meantime
        const Meeting meeting = MeetThoseAhead(*moving, *pusher, config, direction);
        if (!isOnGrid()) co_return;
        if (meeting.isWayFree) {
            --remaining;
            co_await moving->CommitPushToNeighbor();
            if (!isOnGrid()) co_return;
            continue;
        }

        moving->ReceiveAttack(
            {.damage = config.bumpDamage, .damageType = config.bumpDamageType, .attacker = pusher});
        // A second reflector no longer counts, which keeps two of them from bouncing the element
        // back and forth forever.
        const bool isReflected = meeting.reflector && !wasReflected;
        if (isReflected) co_await Wait::ForSeconds(reflectionPause);
        if (!isOnGrid()) co_return;
        co_await moving->ResetPushToNeighbor();
        if (!isOnGrid()) co_return;
        if (!isReflected) break;
        wasReflected = true;
        pusher = meeting.reflector;
        config = meeting.reflection;
        direction = -direction;
        // Starts a fresh count: an element reflected with distance 2 slides up to two cells back,
        // however many steps were left.
        remaining = config.distance;
    }
    // After a reflection, this is the reflector's end damage, not that of the first push.
    if (config.endDamage > 0)
        moving->ReceiveAttack(
            {.damage = config.endDamage, .damageType = config.endDamageType, .attacker = pusher});
    if (isOnGrid()) moving->OnEndPush();
}

}  // namespace quib::ElementPushing
