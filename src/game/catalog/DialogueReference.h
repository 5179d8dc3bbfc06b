#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "core/Engine.h"
#include "engine/data/Asset.h"
#include "engine/references/Ref.h"
#include "game/catalog/InputType.h"

namespace quib {

/// A file of dialogue scripts. What is in it only the dialogue system knows, whose class derives from this.
class DialogueProject : public Asset {
public:
    virtual bool HasNode(const std::string& /*name*/) const { return false; }

private:
    BOOST_DESCRIBE_CLASS(DialogueProject, (Asset), (), (), ())
};

/// A dialogue: the node of a project with which it starts. "Vorn/1-push" for short.
class DialogueReference {
public:
    Ref<DialogueProject> project;
    std::string nodeName;

    bool IsSet() const { return project && !nodeName.empty(); }
    void ReadText(const std::string& text);

private:
    BOOST_DESCRIBE_CLASS(DialogueReference, (), (project, nodeName), (), ())
};

/// A dialogue that explains the controls, for each kind of them. For short it is "Vorn/1-push", too: players
/// with buttons in hand then hear "1-push-buttons", if there is one.
class InputDialogueReference {
public:
    DialogueReference dialogue;  // where there is none for the player's controls
    DialogueReference touchDialogue;
    DialogueReference gamepadDialogue;
    DialogueReference keyboardDialogue;

    /// While the controls aren't known yet, they count as touch.
    const DialogueReference& Choose(InputType type) const;
    void ReadText(const std::string& text);

private:
    BOOST_DESCRIBE_CLASS(InputDialogueReference, (),
                         (dialogue, touchDialogue, gamepadDialogue, keyboardDialogue), (), ())
};

}  // namespace quib
