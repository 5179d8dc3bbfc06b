#pragma once

#include "engine/frame/World.h"
#include "options/Option.h"
#include "options/OptionStore.h"

namespace quib {

/// The options of this build.
class RuntimeProfile : public WorldPart {
public:
    RuntimeProfile() : options(MakeAllOptions()) { Load({}); }

    /// Options missing from the store get their defaults. Unknown names are ignored.
    void Load(const std::vector<OptionNode>& store);
    std::vector<OptionNode> Save() const;
    void Apply();

    const std::vector<std::unique_ptr<Option>>& Options() const { return options; }
    Option* GetRootOption(std::string_view name) const;
    /// Takes a path such as "Sound/Volume" or "Player:2/Colour". Creates variants if necessary. Null if there
    /// is no such option.
    Option* GetOption(std::string_view path) const;

protected:
    explicit RuntimeProfile(std::vector<std::unique_ptr<Option>> options) : options(std::move(options)) {}

private:
    const std::vector<std::unique_ptr<Option>> options;
};

}  // namespace quib
