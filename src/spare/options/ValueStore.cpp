#include "spare/options/ValueStore.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/data/Record.h"
#include "options/RuntimeProfile.h"
#include "options/Texts.h"

namespace quib {

bool ValueStore::IsDirty(bool clear) {
    const bool isDirty = !std::ranges::equal(
        nodes, clean, [](const OptionNode& one, const OptionNode& other) { return AreEqual(one, other); });
    if (clear) clean = nodes;
    return isDirty;
}

/// Cleans an option's own entry. The first variant has its entry among the variants.
static void CleanValue(OptionNode& node, const Option& option);

static void CleanNode(OptionNode& node, Option& option) {
    if (!option.IsDefaultVariant()) return CleanValue(node, option);
    node.value.clear();
    node.children.clear();
    std::erase_if(node.variants, [&](OptionNode& variant) {
        const Option* known = option.FindVariant(variant.name);
        if (known) CleanValue(variant, *known);
        return !known;
    });
}

static void CleanValue(OptionNode& node, const Option& option) {
    node.variants.clear();
    std::erase_if(node.children, [&](OptionNode& below) {
        Option* child = option.GetChild(below.name);
        if (child) CleanNode(below, *child);
        return !child;
    });
}

void ValueStore::CleanStore(const RuntimeProfile& profile) {
    std::erase_if(nodes, [&](OptionNode& node) {
        const auto option = std::ranges::find_if(
            profile.Options(), [&](const auto& one) { return EqualsIgnoreCase(one->Name(), node.name); });
        if (option != profile.Options().end()) CleanNode(node, **option);
        return option == profile.Options().end();
    });
}

void NumberVariantsSequentially(OptionNode& node) {
    std::ranges::stable_sort(node.variants, [](const OptionNode& one, const OptionNode& other) {
        return CompareNaturally(one.name, other.name) < 0;
    });
    for (size_t i = 0; i < node.variants.size(); ++i)
        node.variants[i].name = std::to_string(i);
}

}  // namespace quib
