/*
 * Moves values between live options and the entries of a ValueStore by walking both trees
 * together. SetStore loads the options from a store, SaveToStore writes them back, and CleanStore
 * drops entries that no option matches. Changes to the options reach the store only through
 * SaveToStore. For a default variant, the values sit in the node's variants, its own included,
 * instead of in the node itself.
 */
#include "spare/options/StoredProfile.h"

#include "options/Texts.h"

namespace quib {

using Node = ValueStore::Node;

static std::vector<std::unique_ptr<Option>> MakeOptions(const StoredProfile::ShouldCreateOption& should) {
    std::vector<std::unique_ptr<Option>> options = MakeAllOptions();
    // Asks only about the options in this list, not about their children. Calling an empty
    // function would throw, hence the check.
    if (should) std::erase_if(options, [&](const auto& option) { return !should(*option); });
    return options;
}

StoredProfile::StoredProfile(std::shared_ptr<ValueStore> store, const ShouldCreateOption& should)
    : RuntimeProfile(MakeOptions(should)) {
    // The member is still null here, so SetStore can't take this store for the one it already has.
    if (store) SetStore(std::move(store));
}

void StoredProfile::SetStore(std::shared_ptr<ValueStore> value) {
    if (value == store) return;
    store = value ? std::move(value) : std::make_shared<ValueStore>();
    Load(store->Options());
}

static void ClearOption(Option& option) {
    option.Load("");
    for (const auto& variant : option.Variants())
        ClearOption(*variant);
    for (const auto& child : option.Children())
        ClearOption(*child);
}

void StoredProfile::Clear() {
    for (const auto& option : Options())
        ClearOption(*option);
}

static void SaveNode(Node& node, Option& option);

/// Saves an option itself. The first variant has its entry among the variants.
static void SaveValue(Node& node, Option& option) {
    node.SetValue(option.Save());
    for (const auto& child : option.Children())
        SaveNode(node.GetOrCreateChild(child->Name()), *child);
}

static void SaveNode(Node& node, Option& option) {
    if (!option.IsDefaultVariant()) return SaveValue(node, option);
    SaveValue(node.GetOrCreateVariant(option.VariantDefaultParameter()), option);
    // Goes backwards, since removing an entry shifts the indexes after it.
    for (int i = node.VariantCount(); i-- > 0;)
        if (!option.GetVariant(std::next(node.Variants().begin(), i)->Name(), false)) node.RemoveVariant(i);
    for (const auto& variant : option.Variants())
        SaveValue(node.GetOrCreateVariant(variant->VariantParameter()), *variant);
}

void StoredProfile::SaveToStore(bool clear) {
    if (!store) store = std::make_shared<ValueStore>();
    if (clear) store->Clear();
    for (const auto& option : Options())
        SaveNode(store->GetOrCreateRoot(option->Name()), *option);
}

static void CleanNode(Node& node, Option& option);

static void CleanValue(Node& node, Option& option) {
    // An entry for a single variant has no variants of its own.
    node.ClearVariants();
    const auto children = node.Children();  // copied, since some are removed
    // Cleaning must reach the node in the tree and not its copy, so it is looked up again by name.
    // The copy also keeps the name valid while the original is removed.
    for (const Node& below : children)
        if (Option* child = option.GetChild(below.Name()))
            CleanNode(*node.GetChild(below.Name()), *child);
        else
            node.RemoveChild(below.Name());
}

static void CleanNode(Node& node, Option& option) {
    if (!option.IsDefaultVariant()) return CleanValue(node, option);
    // The values belong in the variants, so what the node holds itself is left over.
    node.SetValue("");
    node.ClearChildren();
    const auto variants = node.Variants();
    for (const Node& variant : variants)
        if (Option* known = option.GetVariant(variant.Name(), false))
            CleanValue(*node.GetVariant(variant.Name()), *known);
        else
            node.RemoveVariant(variant.Name());
}

void StoredProfile::CleanStore() {
    if (!store) return;
    const auto roots = store->Roots();
    for (const Node& root : roots)
        if (Option* option = GetRootOption(root.Name()))
            CleanNode(*store->GetRoot(root.Name()), *option);
        else
            store->RemoveRoot(root.Name());
}

}  // namespace quib
