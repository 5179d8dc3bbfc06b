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

/// Where one of them looks.
struct HeroDirections {
    glm::ivec2 own{0};
    glm::ivec2 planned{0};
    glm::ivec2 solo{0};  // before a combination turned him; none if it didn't
};

/// The two heroes of a level, and what they do together. If they stand side by side or one behind the other,
/// they attack together, unless the player forbids it: one of them leads, and his pattern is the one that
/// happens.
class HeroPair : public Tracked {
public:
    /// Finds the heroes among these elements. If several are Quib, or several aren't, the last one counts.
    void Find(const std::vector<Ref<CellElement>>& elements);
    /// In the order in which they came.
    const std::vector<Ref<PlayerElement>>& All() const { return all; }
    PlayerElement* Quib() const { return quib.Get(); }
    PlayerElement* Zendri() const { return zendri.Get(); }
    /// For Quib this is the guest hero, for anybody else Quib. Either may be missing.
    PlayerElement* Other(const PlayerElement& hero) const { return &hero == Quib() ? Zendri() : Quib(); }
    /// The other one, if the two will stand beside each other.
    PlayerElement* AdjacentOther(PlayerElement& hero) const;

    // What they attack with.

    /// After each change of a plan: whether they attack together, how each attacks, and marks for all that.
    void ChooseAndMarkAttacks(PlayerElement* triggeringPlayer);
    /// After something else has changed, such as which hero is in the player's hand.
    void ChooseAndMarkAttacksAgain() { ChooseAndMarkAttacks(decisions.lastTriggeringPlayer.Get()); }
    Multicast<> OnAttacksMarked;
    /// What this hero attacks with. None if he doesn't.
    ActionPattern* ChoosePattern(PlayerElement& hero) const;
    /// What they do together if this one leads: his own kind of it, or else the other one's.
    ActionPattern* JointPattern(const PlayerElement& leader, ActionPatternType type) const;

    ActionPatternType PlayerCombination() const { return combination; }
    Multicast<ActionPatternType> OnPlayerCombinationChange;
    /// The player had planned a blow at him. It is lost because they stand together: alone, one of them would
    /// still hit him.
    bool GetsAway(const CellElement& element) const { return whoGetsAway.contains(&element); }
    bool DoesAnyGetAway() const { return !whoGetsAway.empty(); }
    ActionPatternMask PossiblePlayerCombinations() const { return possibleCombinations; }
    Multicast<ActionPatternMask> OnPossiblePlayerCombinationsChange;
    /// They don't attack together any more.
    void Separate();

    /// The player can forbid it for as long as the two stand as they do.
    bool CanToggleCombo() const { return HasAny(possibleCombinations, ActionPatternMask::AllCombos); }
    /// The action that toggling would choose.
    ActionPatternMask GetToggleComboAction() const;
    void ToggleCombo();

    // How they have to stand for each kind.

    bool SwitchesCombos() const;
    ActionPatternType TypeInLine() const {
        return SwitchesCombos() ? ActionPatternType::ComboAssist : ActionPatternType::ComboAttack;
    }
    ActionPatternType TypeBeside() const {
        return SwitchesCombos() ? ActionPatternType::ComboAttack : ActionPatternType::ComboAssist;
    }

    // Who leads. The heroes' plans change it.

    /// What the player has decided for both, beside each hero's own plan.
    struct Decisions {
        Ref<PlayerElement> initiativePlayer;        // whose attack it is if they attack together
        Ref<PlayerElement> planningOverridePlayer;  // the hero the player has turned on the spot
        Ref<PlayerElement> lastTriggeringPlayer;    // whose plan was the last to change
        bool comboMode = false;                     // they stood together before the last change
        bool mayCombine = true;                     // false: the player doesn't want it, until a path changes
    };
    const Decisions& Decided() const { return decisions; }
    /// Takes them over, as a copy of the game does. Attacks have to be chosen after that.
    void Decide(Decisions value) { decisions = std::move(value); }

    PlayerElement* InitiativePlayer() const { return decisions.initiativePlayer.Get(); }
    void GiveInitiativeTo(PlayerElement& hero) { decisions.initiativePlayer = &hero; }
    /// The hero the player is turning on the spot decides, or else the one with the initiative.
    PlayerElement* Leader() const {
        return (decisions.planningOverridePlayer ? decisions.planningOverridePlayer
                                                 : decisions.initiativePlayer)
            .Get();
    }
    void LetOtherLead(const PlayerElement& hero);
    void BeginOverride(PlayerElement& hero) { decisions.planningOverridePlayer = &hero; }
    /// This one is no longer being turned on the spot.
    void EndOverride(const PlayerElement& hero);
    /// They count as apart until the next choice, which may bring them together again.
    void ForgetCombination() { decisions.comboMode = false; }

    bool IsAnythingPlanned() const;
    /// Before the first plan of a turn. Taking back the last one restores this.
    void RememberBeginning();
    void GoBackToBeginning();

    /// The camera should look there.
    Multicast<MovingElement&> OnShouldBeSeen;
    /// The player wants him to go farther than he can.
    Multicast<PlayerElement&> OnStepsMissing;
    /// The player wants something of him that a lesson forbids for now.
    Multicast<PlayerElement&> OnLocked;

private:
    /// Where they look, and what they do together.
    struct Standing {
        Ref<PlayerElement> initiativePlayer;
        bool comboMode = false;
        ActionPatternType combination = ActionPatternType::Solo;
        ActionPatternMask possibleCombinations = ActionPatternMask::None;
        std::vector<HeroDirections> directions;  // one for each of all
    };

    Standing CurrentStanding() const;
    void StandAgain(const Standing& before);
    bool TryToCombine();
    void ChooseAttacks();
    std::set<const CellElement*> FindStruck() const;
    void FindWhoGetsAway();
    void ResetCombination();
    void TellChanges();

    std::vector<Ref<PlayerElement>> all;
    Decisions decisions;
    std::optional<Standing> beginning;  // while something is planned
    Ref<PlayerElement> quib, zendri;
    ActionPatternType combination = ActionPatternType::Solo;
    ActionPatternMask possibleCombinations = ActionPatternMask::None;
    ActionPatternType toldCombination = combination;
    ActionPatternMask toldPossibleCombinations = possibleCombinations;
    std::set<const CellElement*> haveBeenMarked;  // in this turn
    std::set<const CellElement*> whoGetsAway;
    bool isChoosing = false;
};

}  // namespace quib
