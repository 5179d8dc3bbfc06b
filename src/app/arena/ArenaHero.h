#pragma once

#include <optional>

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/planning/PlannedPath.h"

namespace quib {

/// A hero whom the player sends about as he likes. What he was told last counts: he turns round at the next
/// cell, and nobody ever waits for him. He needs an AnimationModule.
class ArenaHero : public MovingElement {
public:
    ElementKind Kinds() const override { return ElementKind::Player; }

    enum class Deed { Walk, Strike, Push };
    struct Order {
        Deed deed = Deed::Walk;
        std::vector<glm::ivec2> path{};  // on which he walks, from where he stood when he was told
        Ref<CellElement> target{};       // to whom he goes, if there is one
    };
    void Do(Order newOrder);
    void Cheer();

    /// The cheapest way to where he stands beside it; empty if there is none.
    std::vector<glm::ivec2> PathBeside(CellElement& target);
    std::vector<glm::ivec2> PathTo(Cell& cell);

    struct NoData {};
    PlannedPath<NoData> plan{*this};

    bool isMascot = false;
    int strikeDamage = 10;
    AnimationEffect strikeEffect;
    Effect blowEffect;  // where it hits
    AnimationEffect pushEffect;
    std::vector<PushConfig> pushes;  // by weight
    AnimationEffect cheerEffect;
    Effect stepEffect;
    Effect refusal;  // there is no way

protected:
    void OnEnabled() override;
    bool ShouldAbortPath() const override { return turnsRound || MovingElement::ShouldAbortPath(); }
    Routine OnPathWillEnterCell(Ref<Cell> target) override;

private:
    bool MayPlan(Cell& cell, glm::ivec2 direction, NoData&);

    Routine Act();
    Routine Obey(Order now);
    Routine Strike(Ref<CellElement> target);
    Routine Push(Ref<CellElement> target);
    Routine Rejoice();

    std::optional<Order> order;  // that he has yet to begin with
    bool turnsRound = false;
    RoutineHandle action;
    RoutineHandle cheering;

    BOOST_DESCRIBE_CLASS(ArenaHero, (MovingElement),
                         (isMascot, strikeDamage, strikeEffect, blowEffect, pushEffect, pushes, cheerEffect,
                          stepEffect, refusal),
                         (), ())
};

}  // namespace quib
