#pragma once

#include "battle/enemies/planning/EnemyPlan.h"
#include "battle/grid/traversal/FindPath.h"

namespace quib {

class EnemyElement;
class EnemyProfile;
class PlayerElement;

/// One of the things that monsters do: attack, flee, call for others. It is an asset that all of a kind
/// share, and keeps nothing itself. Derive from it, and write what it wants into the plan:
///
///     bool FleeBehaviour::Use(EnemyElement& element, const EnemyProfile&, EnemyPlan& plan) {
///         const auto path = FindPath(element, *element.MainCell(), nullptr, IsDark);
///         if (path.empty()) return false;
///         SetPath(plan, path);
///         return true;
///     }
///     REGISTER_ASSET(FleeBehaviour)
class EnemyBehaviour : public Asset {
public:
    /// Whether it wants the turn, and for what. If not, it leaves the plan as it was.
    virtual bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPlan& plan) = 0;

    // What comes of it. The walk is the element's business. Here an attack is shown, and made when its time
    // has come. None if there is nothing to wait for.

    virtual Routine DoRolloverTurn(Ref<EnemyElement> element, EnemyPlan plan);
    virtual Routine DoTurn(Ref<EnemyElement> element, EnemyPlan plan);
    virtual void AbortTurn(EnemyElement& element);

protected:
    /// Whether the monster knows of him.
    static bool IsVisible(const EnemyElement& element, PlayerElement& hero);
    /// Those heroes, in the order of the level.
    static std::vector<PlayerElement*> VisiblePlayers(const EnemyElement& element);
    static void SetPath(EnemyPlan& plan, const GridTraversal::Path& path);
    /// Sets target and path to the hero with the cheapest way to him. Says whether there is one.
    static bool FindClosestPlayer(EnemyElement& element, GridTraversal::FindPathReachCondition condition,
                                  EnemyPlan& plan);

private:
    Routine ShowOrAttack(Ref<EnemyElement> element, EnemyPlan plan);
    Routine AttackFirst(Ref<EnemyElement> element, EnemyPlan plan);

    BOOST_DESCRIBE_CLASS(EnemyBehaviour, (Asset), (), (), ())
};

}  // namespace quib
