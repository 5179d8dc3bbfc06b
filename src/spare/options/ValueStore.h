#pragma once

#include <string>
#include <vector>

#include "options/OptionStore.h"

namespace quib {

class RuntimeProfile;

/// Options of a build while they are edited.
class ValueStore {
public:
    explicit ValueStore(std::vector<OptionNode> nodes = {}) : nodes(std::move(nodes)) {}

    /// Whether they have changed since they were last declared clean.
    bool IsDirty(bool clear);

    /// Takes out all that no option of the game has any more.
    void CleanStore(const RuntimeProfile& profile);

    std::vector<OptionNode> nodes;

private:
    std::vector<OptionNode> clean;
};

/// 0, 1, 2 and so on, in the order that people expect: 10 comes after 2.
void NumberVariantsSequentially(OptionNode& node);

}  // namespace quib
