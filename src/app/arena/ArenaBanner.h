#pragma once

#include "battle/grid/Phase.h"
#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

/// Says how the level has ended, and invites to another one.
class ArenaBanner : public Component {
protected:
    void OnEnabled() override;

private:
    void PhaseChanged(Phase from, Phase to);

    Ref<Object> won, lost;
    Ref<Object> invitation;

    BOOST_DESCRIBE_CLASS(ArenaBanner, (Component), (), (), (won, lost, invitation))
};

}  // namespace quib
