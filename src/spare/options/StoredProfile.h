#pragma once

#include <functional>
#include <memory>

#include "options/RuntimeProfile.h"
#include "options/Version.h"
#include "spare/options/ValueStore.h"

namespace quib {

/// The options of a build together with the store that they come from, for tools that edit it.
class StoredProfile : public RuntimeProfile {
public:
    /// Of this library, not of the game.
    static inline const Version VESTREL_VERSION{2, 0, 0, 0, {}, {}};

    /// Decides which options take part. Without it, all do.
    using ShouldCreateOption = std::function<bool(const Option& option)>;

    explicit StoredProfile(std::shared_ptr<ValueStore> store = nullptr,
                           const ShouldCreateOption& should = {});

    const std::shared_ptr<ValueStore>& Store() const { return store; }
    /// Loads the options, unless it is the same store. Null becomes an empty one.
    void SetStore(std::shared_ptr<ValueStore> value);

    /// Gives all options their defaults. Keeps their variants.
    void Clear();
    /// Writes the options into the store. Other entries stay, unless `clear` is set.
    void SaveToStore(bool clear);
    /// Removes entries for options that no longer exist.
    void CleanStore();

private:
    std::shared_ptr<ValueStore> store;
};

}  // namespace quib
