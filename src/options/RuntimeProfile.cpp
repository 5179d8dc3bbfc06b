/*
 * Moves option values between the tree of Option objects and the plain OptionNode tree that is
 * stored. Loading walks the options and looks up their nodes by name, so LoadOption and LoadValue
 * call each other down the tree and pass null where nothing is stored. Saving mirrors this with
 * SaveOption and SaveValue. An option with variants is stored as a node whose variants hold the
 * values, including that of the default variant.
 */
#include "options/RuntimeProfile.h"

#include <algorithm>

#include "options/Texts.h"

namespace quib {

const OptionNode* FindNode(const std::vector<OptionNode>& nodes, std::string_view name) {
    for (const OptionNode& node : nodes)
        if (EqualsIgnoreCase(node.name, name)) return &node;
    return nullptr;
}

/// Uses the default if `node` is null.
static void LoadValue(Option& option, const OptionNode* node);

static void LoadOption(Option& option, const OptionNode* node) {
    if (!option.IsDefaultVariant()) return LoadValue(option, node);
    // Variants from an earlier load must go first, or those missing from the new store would
    // survive.
    option.ClearVariants();
    LoadValue(option, node ? FindNode(node->variants, option.VariantDefaultParameter()) : nullptr);
    if (!node) return;

    std::vector<const OptionNode*> others;
    for (const OptionNode& variant : node->variants)
        if (!EqualsIgnoreCase(variant.name, option.VariantDefaultParameter())) others.push_back(&variant);
    // In order, because a renumbered variant would otherwise be mistaken for the next one.
    std::stable_sort(others.begin(), others.end(), [](const OptionNode* one, const OptionNode* other) {
        return CompareNaturally(one->name, other->name) < 0;
    });
    for (const OptionNode* variant : others)
        if (Option* loaded = option.GetVariant(variant->name)) LoadValue(*loaded, variant);
}

static void LoadValue(Option& option, const OptionNode* node) {
    option.Load(node ? node->value : "");
    for (const auto& child : option.Children())
        LoadOption(*child, node ? FindNode(node->children, child->Name()) : nullptr);
}

void RuntimeProfile::Load(const std::vector<OptionNode>& store) {
    for (const auto& option : options)
        LoadOption(*option, FindNode(store, option->Name()));
}

static OptionNode SaveOption(const Option& option, const std::string& name);

static OptionNode SaveValue(const Option& option, const std::string& name) {
    OptionNode node{name, option.Save(), {}, {}};
    for (const auto& child : option.Children())
        node.children.push_back(SaveOption(*child, child->Name()));
    return node;
}

static OptionNode SaveOption(const Option& option, const std::string& name) {
    if (!option.IsDefaultVariant()) return SaveValue(option, name);
    // The default variant is stored first, with its parameter as the name, which is what
    // LoadOption looks for.
    OptionNode node{name, "", {SaveValue(option, option.VariantDefaultParameter())}, {}};
    for (const auto& variant : option.Variants())
        node.variants.push_back(SaveValue(*variant, variant->VariantParameter()));
    return node;
}

std::vector<OptionNode> RuntimeProfile::Save() const {
    std::vector<OptionNode> store;
    for (const auto& option : options)
        store.push_back(SaveOption(*option, option->Name()));
    return store;
}

void RuntimeProfile::Apply() {
    for (const auto& option : options)
        option->Apply();
}

Option* RuntimeProfile::GetRootOption(std::string_view name) const {
    Option* found = nullptr;  // the last one counts
    for (const auto& option : options)
        if (EqualsIgnoreCase(option->Name(), name)) found = option.get();
    return found;
}

Option* RuntimeProfile::GetOption(std::string_view path) const {
    Option* found = nullptr;
    while (true) {
        // For "Player:2/Colour", the first part is "Player:2" and the name is "Player". Once
        // variant "2" is found, 9 characters are dropped and "Colour" is looked up among its
        // children.
        const std::string_view part = path.substr(0, path.find('/'));
        const std::string_view name = part.substr(0, part.find(':'));
        found = found ? found->GetChild(name) : GetRootOption(name);
        if (found && name.size() < part.size())
            found = found->IsDefaultVariant() ? found->GetVariant(part.substr(name.size() + 1)) : nullptr;
        // A part as long as the rest of the path has no slash after it, so it is the last one.
        if (!found || part.size() == path.size()) return found;
        path.remove_prefix(part.size() + 1);
    }
}

}  // namespace quib
