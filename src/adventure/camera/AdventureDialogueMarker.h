#pragma once

#include "engine/objects/Component.h"
#include "game/flow/DialogueMarkers.h"

namespace quib {

/// A marker that dialogues in the house can set off. What it does, those that derive from it say.
class AdventureDialogueMarker : public Component, public IDialogueMarker {
public:
    /// None if there is no such one.
    static IDialogueMarker* GetMarker(std::string_view id);

    const std::string& MarkerId() const override { return markerId; }
    ExecuteAt ExecuteInDialogue() const override { return executeInDialogue; }
    Routine MarkerCoroutine() override { return {}; }

protected:
    void OnEnabled() override;  // call these two from yours
    void OnDisabled() override;

private:
    std::string markerId;  // dialogues name it; for the camera it is a number
    ExecuteAt executeInDialogue = ExecuteAt::EndOfLine;

    BOOST_DESCRIBE_CLASS(AdventureDialogueMarker, (Component), (), (), (markerId, executeInDialogue))
};

}  // namespace quib
