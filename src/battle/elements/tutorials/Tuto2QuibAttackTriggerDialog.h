#pragma once

#include <memory>

#include "battle/flow/patterns/ActionPattern.h"
#include "battle/grid/Phase.h"
#include "engine/objects/Component.h"
#include "game/catalog/DialogueReference.h"

namespace quib {

class PlayerElement;

/// Somebody speaks when Quib has hit something for the first time. It needs no cell: it lies on an object of
/// its own in the level's file, and is gone after that.
class Tuto2QuibAttackTriggerDialog : public Component {
public:
    DialogueReference dialogueReference;

protected:
    void OnEnabled() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void QuibAfterAttackCheck(PlayerElement& quib, const std::shared_ptr<ActionPattern::Context>& attack);

    BOOST_DESCRIBE_CLASS(Tuto2QuibAttackTriggerDialog, (Component), (dialogueReference), (), ())
};

}  // namespace quib
