#pragma once

#include <memory>

#include "battle/flow/patterns/ActionPattern.h"
#include "battle/grid/Phase.h"
#include "engine/objects/Component.h"
#include "game/catalog/DialogueReference.h"

namespace quib {

class PlayerElement;

/// Plays a dialogue when Quib hits something for the first time, and removes itself. It needs no cell, only
/// an object of its own in the level's file.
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
