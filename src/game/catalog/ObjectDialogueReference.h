#pragma once

#include "engine/objects/Component.h"
#include "game/catalog/DialogueReference.h"

namespace quib {

/// Attaches a dialogue to an object.
class ObjectDialogueReference : public Component {
public:
    DialogueReference dialogueReference;

private:
    BOOST_DESCRIBE_CLASS(ObjectDialogueReference, (Component), (dialogueReference), (), ())
};

}  // namespace quib
