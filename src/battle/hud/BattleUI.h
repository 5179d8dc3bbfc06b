#pragma once

#include <vector>

#include "battle/flow/display/BattleUIElements.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

/// The interface of a battle: shows those of its parts that are wanted now. Whoever wants others asks the
/// Battleground's `activeElements`.
class BattleUI : public Component {
public:
    /// What a battle shows if nobody says otherwise.
    BattleUIElements defaultElements = BattleUIElements::All;

protected:
    void OnEnabled() override;
    /// Not at once: between two wishes the usual parts are there for a moment, and would start anew.
    void OnLateFrame() override;

private:
    struct Part {
        BattleUIElements element = BattleUIElements::None;
        Ref<Object> object;

        BOOST_DESCRIBE_CLASS(Part, (), (element, object), (), ())
    };
    void Show(BattleUIElements wanted);
    void Triggered(BattleUIElements element);

    std::vector<Part> parts;
    BattleUIElements shown = BattleUIElements::None;

    BOOST_DESCRIBE_CLASS(BattleUI, (Component), (defaultElements), (), (parts))
};

}  // namespace quib
