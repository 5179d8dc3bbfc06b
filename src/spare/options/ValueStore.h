#pragma once

#include <string>
#include <vector>

#include "options/OptionStore.h"

namespace quib {

class RuntimeProfile;

/// Build options that are being edited.
class ValueStore {
public:
    explicit ValueStore(std::vector<OptionNode> nodes = {}) : nodes(std::move(nodes)) {}

    /// Whether the options have changed since the last call with `clear`.
    bool IsDirty(bool clear);

    /// Removes entries for options that no longer exist.
    void CleanStore(const RuntimeProfile& profile);

    std::vector<OptionNode> nodes;

private:
    std::vector<OptionNode> clean;
};

/// Numbers them from 0, in natural order: 10 comes after 2.
void NumberVariantsSequentially(OptionNode& node);

}  // namespace quib
