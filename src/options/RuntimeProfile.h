#pragma once

#include "engine/frame/World.h"
#include "options/Option.h"
#include "options/OptionStore.h"

namespace quib {

/// The options of this build of the game.
class RuntimeProfile : public WorldPart {
public:
    RuntimeProfile() : options(MakeAllOptions()) { Load({}); }

    /// Options that aren't in the store get their defaults. Names that no option has are passed over.
    void Load(const std::vector<OptionNode>& store);
    std::vector<OptionNode> Save() const;
    void Apply();

    const std::vector<std::unique_ptr<Option>>& Options() const { return options; }
    /// "Sound/Volume", "Player:2/Colour". Variants are made if needed. None if no option has that name.
    Option* GetOption(std::string_view path) const;

private:
    const std::vector<std::unique_ptr<Option>> options;
};

}  // namespace quib
