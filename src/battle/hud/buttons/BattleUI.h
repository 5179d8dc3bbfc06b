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

/// The interface of a battle: shows those of its parts that are wanted now. To have others, use the
/// Battleground's `activeElements`.
class BattleUI : public Component {
public:
    /// What a battle shows by default.
    BattleUIElements defaultElements = BattleUIElements::All;

    /// A control that was pressed can't be used now, for a reason in the table "Interface".
    void Refuse(UiRect& control, const std::string& reason);
    /// Why a control can't be used that could be at another time. Empty before and after a level.
    static std::string WhyNotNow();

protected:
    void OnEnabled() override;
    /// Not at once: between two wishes the usual parts are there for a moment, and would start again.
    void OnLateFrame() override;

private:
    struct Part {
        BattleUIElements element = BattleUIElements::None;
        Ref<Object> object;
        bool whilePlanning = false;  // otherwise it isn't there

        BOOST_DESCRIBE_CLASS(Part, (), (element, object, whilePlanning), (), ())
    };
    struct Moment {
        BattleUIElements wanted = BattleUIElements::None;
        Phase phase = Phase::Other;
        bool isHeld = false;  // the end of the turn

        bool operator==(const Moment&) const = default;
    };
    static bool IsThere(const Part& part, const Moment& moment);
    void Triggered(BattleUIElements element);
    const Part* Find(BattleUIElements element) const;
    Moment Now() const;

    std::vector<Part> parts;
    Ref<RefusalLabel> refusals;
    Moment shown;

    BOOST_DESCRIBE_CLASS(BattleUI, (Component), (defaultElements), (), (parts, refusals))
};

}  // namespace quib
