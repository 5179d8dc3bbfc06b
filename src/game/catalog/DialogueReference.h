#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "core/Engine.h"
#include "engine/data/Asset.h"
#include "engine/references/Ref.h"
#include "game/catalog/InputType.h"

namespace quib {

/// A file of dialogue scripts. Only the dialogue system knows its contents; its own class derives from this.
class DialogueProject : public Asset {
public:
    virtual bool HasNode(const std::string& /*name*/) const { return false; }

private:
    BOOST_DESCRIBE_CLASS(DialogueProject, (Asset), (), (), ())
};

/// A dialogue, given by its project and first node. Files can use the short form "Vorn/1-push".
class DialogueReference {
public:
    Ref<DialogueProject> project;
    std::string nodeName;

    bool IsSet() const { return project && !nodeName.empty(); }
    void ReadText(const std::string& text);

private:
    BOOST_DESCRIBE_CLASS(DialogueReference, (), (project, nodeName), (), ())
};

/// A dialogue that explains the controls, with a version for each kind of input. Also has the short form
/// "Vorn/1-push": with a gamepad or keyboard it then plays "1-push-buttons", if that exists.
class InputDialogueReference {
public:
    DialogueReference dialogue;  // used if there is none for the current input
    DialogueReference touchDialogue;
    DialogueReference gamepadDialogue;
    DialogueReference keyboardDialogue;

    /// Undefined counts as touch.
    const DialogueReference& Choose(InputType type) const;
    void ReadText(const std::string& text);

private:
    BOOST_DESCRIBE_CLASS(InputDialogueReference, (),
                         (dialogue, touchDialogue, gamepadDialogue, keyboardDialogue), (), ())
};

}  // namespace quib
