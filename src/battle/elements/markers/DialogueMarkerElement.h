#pragma once

#include "battle/grid/elements/DummyElement.h"
#include "game/flow/DialogueMarkers.h"

namespace quib {

/// An invisible element that a line of dialogue triggers by name, with `<<marker Bell>>`. Derived classes say
/// what it does then.
class DialogueMarkerElement : public DummyElement, public IDialogueMarker {
public:
    const std::string& MarkerId() const override { return markerId; }
    ExecuteAt ExecuteInDialogue() const override { return executeInDialogue; }
    Routine MarkerCoroutine() override { return {}; }

    std::string markerId;
    ExecuteAt executeInDialogue = ExecuteAt::EndOfLine;

protected:
    void OnAddedToGrid() override;
    void OnWillRemoveFromGrid() override;

private:
    BOOST_DESCRIBE_CLASS(DialogueMarkerElement, (DummyElement), (markerId, executeInDialogue), (), ())
};

}  // namespace quib
