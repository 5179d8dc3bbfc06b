/*
 * Loads dialogue scripts from text files as assets and answers whether a script has a given node.
 */
#include "game/catalog/ScriptProject.h"

#include "engine/data/Assets.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "story/script/ScriptReader.h"

namespace quib {

static std::unique_ptr<Asset> LoadScript(const std::string& path) {
    const std::optional<std::string> text = World::Current().assets.ReadText(path);
    if (!text) return nullptr;
    std::vector<std::string> mistakes;
    auto script = ReadScript(path, *text, mistakes);
    // Mistakes are only logged; the asset is still created from what ReadScript returned.
    for (const std::string& mistake : mistakes)
        LogError("{0}", mistake);
    return std::make_unique<ScriptProject>(std::move(script));
}

bool ScriptProject::HasNode(const std::string& name) const {
    // A project without a script has no nodes.
    return script && script->FindNode(name);
}

REGISTER_LOADER(".txt", &LoadScript)

}  // namespace quib
