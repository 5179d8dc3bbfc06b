#pragma once

#include "engine/objects/Component.h"
#include "game/flow/DialogueMarkers.h"

namespace quib {

/// Base of the markers that dialogues in the house can trigger.
class AdventureDialogueMarker : public Component, public IDialogueMarker {
public:
    /// Null if there is none of that id.
    static IDialogueMarker* GetMarker(std::string_view id);

    const std::string& MarkerId() const override { return markerId; }
    ExecuteAt ExecuteInDialogue() const override { return executeInDialogue; }
    Routine MarkerCoroutine() override { return {}; }

protected:
    void OnEnabled() override;  // overrides must call these two
    void OnDisabled() override;

private:
    std::string markerId;  // the id used in dialogues; camera markers have numbers
    ExecuteAt executeInDialogue = ExecuteAt::EndOfLine;

    BOOST_DESCRIBE_CLASS(AdventureDialogueMarker, (Component), (), (), (markerId, executeInDialogue))
};

}  // namespace quib
