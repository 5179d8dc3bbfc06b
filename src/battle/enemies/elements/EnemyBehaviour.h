#pragma once

#include "battle/enemies/elements/EnemyPatternContext.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/traversal/FindPath.h"

namespace quib {

class EnemyElement;
class EnemyProfile;
class PlayerElement;

/// One of the things that monsters do: attack, flee, call for others. It is an asset that all of a kind
/// share, and keeps nothing itself. Derive from it, and write what it wants into the context:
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
    /// Whether it wants the turn, and for what.
    virtual bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) = 0;

    // What comes of it. The walk is the element's business. Here an attack is shown, and made when its time
    // has come. None if there is nothing to wait for.

    virtual Routine DoRolloverTurn(Ref<EnemyElement> element, EnemyPatternContext context);
    virtual Routine DoTurn(Ref<EnemyElement> element, EnemyPatternContext context);
    virtual void AbortTurn(EnemyElement& element);

    /// Whether the monster knows of this hero.
    static bool IsVisible(const EnemyElement& element, PlayerElement& hero);
    /// The visible heroes, in the order of the level.
    static std::vector<PlayerElement*> VisiblePlayers(const EnemyElement& element);
    /// Sets target and path to the one of them with the cheapest way to him. Says whether there is one.
    static bool ClosestPlayerWithCondition(EnemyElement& element,
                                           GridTraversal::FindPathReachCondition condition,
                                           EnemyPatternContext& context);
    /// The same for others, if they pass the test: to the one with the shortest way, of at most so many
    /// cells.
    template <class Test>
    static bool ClosestElement(EnemyElement& element, int maxDistance,
                               GridTraversal::FindPathReachCondition condition, EnemyPatternContext& context,
                               Test test) {
        int best = maxDistance;
        for (const Ref<CellElement>& other : Battle().AllElements())
            if (other != &element && test(*other)) TryCloser(element, *other, condition, best, context);
        return bool(context.target);
    }
    static void SetPath(EnemyPatternContext& context, const GridTraversal::Path& path);

private:
    static void TryCloser(EnemyElement& element, CellElement& target,
                          GridTraversal::FindPathReachCondition condition, int& best,
                          EnemyPatternContext& context);
    Routine ShowOrAttack(Ref<EnemyElement> element, EnemyPatternContext context);
    Routine Attack(Ref<EnemyElement> element, EnemyPatternContext context);

    BOOST_DESCRIBE_CLASS(EnemyBehaviour, (Asset), (), (), ())
};

}  // namespace quib
