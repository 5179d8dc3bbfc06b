#pragma once

#include <string>
#include <vector>

#include "battle/flow/display/BattleUIElements.h"
#include "battle/grid/Phase.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace engine {
class UiRect;
}

namespace quib {

class RefusalLabel;

/// The interface of a battle. Shows the parts that are wanted now. To change them, use the Battleground's
/// `activeElements`.
class BattleUI : public Component {
public:
    /// What a battle shows by default.
    BattleUIElements defaultElements = BattleUIElements::All;

    /// Says beside a control why it can't be used now. The reason is a key in the table "Interface".
    void Refuse(UiRect& control, const std::string& reason);
    /// The reason for a control that only works at another time of the turn. Empty before and after a level.
    static std::string WrongPhaseReason();

protected:
    void OnEnabled() override;
    /// Waits for the end of the frame: between two overrides the usual parts are wanted for a moment, and
    /// would start again.
    void OnLateFrame() override;

private:
    struct Part {
        BattleUIElements element = BattleUIElements::None;
        Ref<Object> object;
        bool whilePlanning = false;  // hidden during the rest of the turn

        BOOST_DESCRIBE_CLASS(Part, (), (element, object, whilePlanning), (), ())
    };
    struct Moment {
        BattleUIElements wanted = BattleUIElements::None;
        Phase phase = Phase::Other;
        bool isHeld = false;  // the player holds to end the turn

        bool operator==(const Moment&) const = default;
    };
    static bool IsThere(const Part& part, const Moment& moment);
    void PhaseChanged(Phase from, Phase to);
    void Triggered(BattleUIElements element);
    const Part* Find(BattleUIElements element) const;
    std::vector<UiRect*> Buttons() const;
    Moment Now() const;

    std::vector<Part> parts;
    Ref<RefusalLabel> refusals;
    Moment shown;

    BOOST_DESCRIBE_CLASS(BattleUI, (Component), (defaultElements), (), (parts, refusals))
};

}  // namespace quib
