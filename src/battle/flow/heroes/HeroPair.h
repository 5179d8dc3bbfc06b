#pragma once

#include <glm/vec2.hpp>
#include <optional>
#include <set>
#include <vector>

#include "battle/grid/ActionPatternType.h"
#include "core/Engine.h"
#include "engine/events/Multicast.h"

namespace quib {

class ActionPattern;
class CellElement;
class MovingElement;
class PlayerElement;

/// The directions of one hero.
struct HeroDirections {
    glm::ivec2 own{0};
    glm::ivec2 planned{0};
    glm::ivec2 solo{0};  // before a joint attack turned him; (0, 0) if it didn't
};

/// The two heroes of a level, and what they do together. If they stand side by side or one behind the other,
/// they attack together, unless the player forbids it: one of them leads, and his pattern is carried out.
class HeroPair : public Tracked {
public:
    /// Finds the heroes among these elements. If there are several for the same role, the last one counts.
    void Find(const std::vector<Ref<CellElement>>& elements);
    /// In order of arrival.
    const std::vector<Ref<PlayerElement>>& All() const { return all; }
    PlayerElement* Quib() const { return quib.Get(); }
    PlayerElement* Zendri() const { return zendri.Get(); }
    /// The guest hero for Quib, Quib for anybody else. Null if missing.
    PlayerElement* Other(const PlayerElement& hero) const { return &hero == Quib() ? Zendri() : Quib(); }
    /// The other hero, if the two will stand next to each other. Otherwise null.
    PlayerElement* AdjacentOtherGhostOrPlayer(PlayerElement& hero) const;

    // Their attacks.

    /// Decides whether and how they attack, and marks that. Has to be called after each change of a plan.
    void ChooseAndMarkAttacks(PlayerElement* triggeringPlayer);
    /// The same after any other change, such as of the selected hero.
    void ChooseAndMarkAttacksAgain() { ChooseAndMarkAttacks(decisions.lastTriggeringPlayer.Get()); }
    Multicast<> OnAttacksMarked;
    /// The pattern with which this hero attacks. Null if he doesn't.
    ActionPattern* ChoosePattern(PlayerElement& hero) const;
    /// The pattern of a joint attack led by this hero: his own for this type, or else the other hero's.
    ActionPattern* JointPattern(const PlayerElement& leader, ActionPatternType type) const;

    ActionPatternType PlayerCombination() const { return combination; }
    /// Whether they attack together, but will hit nobody.
    bool IsComboInVain() const;
    Multicast<ActionPatternType> OnPlayerCombinationChange;
    /// Whether this element escapes a planned blow because the heroes attack together: alone, one of them
    /// would still hit it.
    bool EscapesCombo(const CellElement& element) const { return escapingCombo.contains(&element); }
    bool DoesAnyEscapeCombo() const { return !escapingCombo.empty(); }
    ActionPatternMask PossiblePlayerCombinations() const { return possibleCombinations; }
    Multicast<ActionPatternMask> OnPossiblePlayerCombinationsChange;
    /// Forgets the joint attack, and how it was planned.
    void Separate();

    /// The player can forbid a joint attack for as long as the heroes keep their cells.
    bool CanToggleCombo() const { return HasAny(possibleCombinations, ActionPatternMask::AllCombos); }
    /// The action that toggling would select.
    ActionPatternMask GetToggleComboAction() const;
    void ToggleCombo();

    // The positions required for each type of joint attack.

    bool SwitchesCombos() const;
    ActionPatternType TypeInLine() const {
        return SwitchesCombos() ? ActionPatternType::ComboAssist : ActionPatternType::ComboAttack;
    }
    ActionPatternType TypeBeside() const {
        return SwitchesCombos() ? ActionPatternType::ComboAttack : ActionPatternType::ComboAssist;
    }
    /// For neighbours, as they will stand.
    ActionPatternType TypeFor(PlayerElement& leader, PlayerElement& other) const;

    // Who leads. The heroes' plans change this.

    /// What the player has decided for both heroes, in addition to their own plans.
    struct Decisions {
        Ref<PlayerElement> initiativePlayer;        // leads a joint attack
        Ref<PlayerElement> planningOverridePlayer;  // the hero being turned on the spot by the player
        Ref<PlayerElement> lastTriggeringPlayer;    // the hero whose plan has changed last
        bool comboMode = false;                     // they attacked together before the last change
        bool userDisabledCombos = false;            // until a path changes
    };
    const Decisions& CurrentDecisions() const { return decisions; }
    /// Takes over the decisions, for a copy of the game. The attacks have to be chosen again afterwards.
    void SetDecisions(Decisions value) { decisions = std::move(value); }

    PlayerElement* InitiativePlayer() const { return decisions.initiativePlayer.Get(); }
    void GiveInitiativeTo(PlayerElement& hero) { decisions.initiativePlayer = &hero; }
    /// The hero who is being turned on the spot, or else the one with the initiative.
    PlayerElement* Leader() const {
        return (decisions.planningOverridePlayer ? decisions.planningOverridePlayer
                                                 : decisions.initiativePlayer)
            .Get();
    }
    void GiveInitiativeToOther(const PlayerElement& hero);
    /// For a hero whom the player is about to plan. If the heroes stand next to each other, another leader
    /// could already turn them, so they keep theirs until a path changes.
    void GiveInitiativeToOtherIfApart(PlayerElement& hero) {
        if (!AdjacentOtherGhostOrPlayer(hero)) GiveInitiativeToOther(hero);
    }
    void BeginOverride(PlayerElement& hero) { decisions.planningOverridePlayer = &hero; }
    /// Call this when the hero is no longer being turned on the spot.
    void EndOverride(const PlayerElement& hero);
    /// Treats the heroes as separate until the attacks are chosen again, which may reunite them, even if the
    /// player has forbidden it for their previous cells.
    void ForgetCombination() {
        decisions.comboMode = false;
        decisions.userDisabledCombos = false;
    }
    /// For a path that ends up as it was when the player forbade the joint attack.
    void ForbidCombination() { decisions.userDisabledCombos = true; }

    bool IsAnythingPlanned() const;
    /// Called when the player begins to plan this hero.
    void SaveStateBeforePlan(const PlayerElement& hero);
    /// Called when his plan was dropped. Restores the state before it, unless the other hero was planned
    /// since. After the only plan of a turn, this is always possible. The attacks have to be chosen again
    /// afterwards.
    bool RestoreStateBeforePlan(const PlayerElement& hero);

    /// Asks the camera to show this element.
    Multicast<MovingElement&> OnShouldBeSeen;
    /// The player wants a hero to go farther than he can.
    Multicast<PlayerElement&> OnStepsMissing;
    /// The player wants a hero to do something that a lesson forbids for now.
    Multicast<PlayerElement&> OnLocked;

private:
    /// The heroes' directions and their joint attack.
    struct Snapshot {
        Decisions decisions;
        ActionPatternType combination = ActionPatternType::Solo;
        ActionPatternMask possibleCombinations = ActionPatternMask::None;
        std::vector<HeroDirections> directions;  // in the order of `all`
    };

    Snapshot TakeSnapshot() const;
    void Restore(const Snapshot& before);
    bool TryUpdatePlayerCombo();
    void ChooseAttacks();
    std::set<const CellElement*> FindStruck() const;
    void FindEscapingCombo();
    void ResetComboState();
    void NotifyChanges();

    std::vector<Ref<PlayerElement>> all;
    Decisions decisions;
    std::optional<Snapshot> beginning;  // of the turn; set while something is planned
    Ref<const PlayerElement> lastPlanned;
    std::optional<Snapshot> beforeLastPlan;  // empty if he had a plan already
    Ref<PlayerElement> quib, zendri;
    ActionPatternType combination = ActionPatternType::Solo;
    ActionPatternMask possibleCombinations = ActionPatternMask::None;
    ActionPatternType notifiedCombination = combination;
    ActionPatternMask notifiedPossibleCombinations = possibleCombinations;
    std::set<const CellElement*> haveBeenMarked;  // in this turn
    std::set<const CellElement*> escapingCombo;
    bool isChoosing = false;
};

}  // namespace quib
