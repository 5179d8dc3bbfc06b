#pragma once

#include <memory>

#include "game/catalog/DialogueReference.h"
#include "story/script/Script.h"

namespace quib {

/// A file of dialogues, as an asset for levels and rooms: "dialogue/House.txt".
class ScriptProject : public DialogueProject {
public:
    explicit ScriptProject(std::shared_ptr<const Script> script) : script(std::move(script)) {}

    bool HasNode(const std::string& name) const override;

    /// A running dialogue continues with the old script.
    void SetScript(std::shared_ptr<const Script> value) { script = std::move(value); }

    std::shared_ptr<const Script> script;

private:
    BOOST_DESCRIBE_CLASS(ScriptProject, (DialogueProject), (), (), ())
};

}  // namespace quib
