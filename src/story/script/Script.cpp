#include "story/script/Script.h"

namespace quib {

const ScriptNode* Script::FindNode(std::string_view name) const {
    for (const ScriptNode& node : nodes)
        if (node.name == name) return &node;
    return nullptr;
}

}  // namespace quib
