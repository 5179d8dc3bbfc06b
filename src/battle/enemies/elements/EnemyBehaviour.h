#pragma once

#include "battle/enemies/elements/EnemyPatternContext.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/traversal/FindPath.h"

namespace quib {

class EnemyElement;
class EnemyProfile;
class PlayerElement;

/// Something monsters do: attack, flee, call for help. A behaviour is an asset shared by all monsters of a
/// kind, and keeps no state. Derive from it, and write the plan into the context. Plan an attack only if the
/// path is no longer than the monster's `stepsPerTurn`: it attacks wherever its walk ends.
///
///     bool FleeBehaviour::Use(EnemyElement& element, const EnemyProfile&, EnemyPatternContext& context) {
///         const auto path = FindPath(element, *element.MainCell(), nullptr, IsDark);
///         if (path.empty()) return false;
///         SetPath(context, path);
///         return true;
///     }
///     REGISTER_ASSET(FleeBehaviour)
class EnemyBehaviour : public Asset {
public:
    /// Whether it wants the turn. Writes its plan into `context`.
    virtual bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) = 0;

    // Carries out the plan, except for the walk, which is up to the element: announces an attack, and makes
    // it when it is due. Empty if there is nothing to wait for.

    virtual Routine DoRolloverTurn(Ref<EnemyElement> element, EnemyPatternContext context);
    virtual Routine DoTurn(Ref<EnemyElement> element, EnemyPatternContext context);
    virtual void AbortTurn(EnemyElement& element);

    /// Whether the monster can see or sense this hero.
    static bool IsVisible(const EnemyElement& element, PlayerElement& hero);
    /// The visible heroes, in the order of the level.
    static std::vector<PlayerElement*> VisiblePlayers(const EnemyElement& element);
    /// Sets target and path to the visible hero who is the fewest steps away. False if none can be reached.
    static bool ClosestPlayerWithCondition(EnemyElement& element,
                                           GridTraversal::FindPathReachCondition condition,
                                           EnemyPatternContext& context);
    /// The same for any elements that pass the test, with a path of at most `maxDistance` cells.
    template <class Test>
    static bool ClosestElement(EnemyElement& element, int maxDistance,
                               GridTraversal::FindPathReachCondition condition, EnemyPatternContext& context,
                               Test test) {
        int best = maxDistance;
        for (const Ref<CellElement>& other : Battle().AllElements())
            if (other != &element && test(*other) && IsWithin(maxDistance, element, *other))
                TryCloser(element, *other, condition, best, context);
        return bool(context.target);
    }
    static void SetPath(EnemyPatternContext& context, const GridTraversal::Path& path);

private:
    static bool IsWithin(int distance, const EnemyElement& element, const CellElement& other);
    static void TryCloser(EnemyElement& element, CellElement& target,
                          GridTraversal::FindPathReachCondition condition, int& best,
                          EnemyPatternContext& context);
    Routine ShowOrAttack(Ref<EnemyElement> element, EnemyPatternContext context);
    Routine Attack(Ref<EnemyElement> element, EnemyPatternContext context);

    BOOST_DESCRIBE_CLASS(EnemyBehaviour, (Asset), (), (), ())
};

}  // namespace quib
