#pragma once

#include <memory>

#include "game/catalog/DialogueReference.h"
#include "story/script/Script.h"

namespace quib {

/// A file of dialogues, as level data and rooms point at it: "dialogue/House.txt".
class ScriptProject : public DialogueProject {
public:
    explicit ScriptProject(std::shared_ptr<const Script> script) : script(std::move(script)) {}

    bool HasNode(const std::string& name) const override;

    /// A dialogue that is running goes on with the old one.
    void SetScript(std::shared_ptr<const Script> value) { script = std::move(value); }

    std::shared_ptr<const Script> script;

private:
    BOOST_DESCRIBE_CLASS(ScriptProject, (DialogueProject), (), (), ())
};

}  // namespace quib
