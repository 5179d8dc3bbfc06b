/*
 * Builds the tree of build options and looks after their variants. Registered factories create the
 * top-level options, and SetUp names and configures each one, which in turn adds its children. The
 * default variant owns the others and is their parent, so calls that manage variants must go to
 * it. Apply walks down the tree, variants before children.
 */
#include "options/Option.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "engine/log/Log.h"
#include "options/Texts.h"

namespace quib {

static void SortByOrder(std::vector<std::unique_ptr<Option>>& options) {
    std::stable_sort(options.begin(), options.end(), [](const auto& one, const auto& other) {
        return one->ApplyOrder() < other->ApplyOrder();
    });
}

// Separate from the constructor, where the virtual Configure would not reach the derived class.
// Configure has to run before the rest, as it adds the children and sets variance and the default
// parameter.
void Option::SetUp(std::string_view className) {
    static constexpr std::string_view prefix = "Option";
    name = className.starts_with(prefix) ? className.substr(prefix.size()) : className;
    Configure();
    SortByOrder(children);
    if (variance == OptionVariance::Single) return;
    isDefaultVariant = true;
    if (variantDefaultParameter.empty())
        variantDefaultParameter = variance == OptionVariance::Array ? "0" : "Default";
    variantParameter = variantDefaultParameter;
}

Option& Option::Add(std::vector<std::unique_ptr<Option>>& list, std::unique_ptr<Option> added) {
    added->parent = this;
    list.push_back(std::move(added));
    // The reference stays valid when the list grows or is sorted, because only the pointers move.
    return *list.back();
}

std::string Option::Path() const {
    if (!parent) return name;
    const bool isVariant = variance != OptionVariance::Single && !isDefaultVariant;
    // A variant's parent is the default variant, whose path already ends in the shared name.
    // Variant "2" of Player adds ":2", and its child Colour adds "/Colour", giving
    // "Player:2/Colour".
    return parent->Path() + (isVariant ? ":" + variantParameter : "/" + name);
}

Option* Option::GetChild(std::string_view childName) const {
    for (const auto& child : children)
        if (EqualsIgnoreCase(child->name, childName)) return child.get();
    return nullptr;
}

void Option::Apply() {
    for (const auto& variant : variants)
        variant->Apply();
    for (const auto& child : children)
        child->Apply();
}

void Option::ApplyFromRoot() {
    Option* root = this;
    while (root->parent)
        root = root->parent;
    root->Apply();
}

void Option::SetVariantParameter(std::string_view value) {
    if (!Check(variance != OptionVariance::Single, "Cannot set VariantParameter, option is not variant."))
        return;
    // The parent is the default variant, so its own parameter counts as taken too. Passing false
    // keeps the check from creating a variant. Changing only the case of a name finds this variant
    // itself and is allowed.
    const Option* known = isDefaultVariant ? nullptr : parent->GetVariant(value, false);
    if (known && known != this)
        throw std::invalid_argument(fmt::format("A variant with parameter '{}' already exists.", value));
    variantParameter = value;
}

bool Option::OwnsVariants(std::string_view operation) const {
    return Check(variance != OptionVariance::Single, "Invalid call to {0}, option is not variant.",
                 operation) &&
           Check(isDefaultVariant, "Invalid call to {0}, option is not the default variant.", operation);
}

Option* Option::GetVariant(std::string_view parameter, bool create) {
    if (!OwnsVariants("GetVariant")) return nullptr;
    if (EqualsIgnoreCase(parameter, variantDefaultParameter)) return this;
    for (const auto& variant : variants)
        if (EqualsIgnoreCase(variant->variantParameter, parameter)) return variant.get();
    // For arrays the new variant may get another number than requested: asking for "5" when "1"
    // and "2" exist returns one numbered "3".
    return create ? AddVariant(parameter) : nullptr;
}

Option* Option::AddVariant(std::string_view parameter) {
    if (!OwnsVariants("AddVariant") || !Check(!parameter.empty(), "Cannot add variant without parameter.") ||
        !Check(!EqualsIgnoreCase(parameter, variantDefaultParameter),
               "Cannot add variant with default parameter.") ||
        !Check(!GetVariant(parameter, false), "Variant with parameter already exists."))
        return nullptr;
    Option& added = Add(variants, makeAnother(name));
    added.isDefaultVariant = false;
    added.variantParameter = parameter;
    RenumberArrayVariants();
    return &added;
}

void Option::RemoveVariant(const Option& variant) {
    if (!OwnsVariants("RemoveVariant")) return;
    // Destroys the variant, so the caller's reference is dangling afterwards.
    const size_t removed = std::erase_if(variants, [&](const auto& one) { return one.get() == &variant; });
    if (Check(removed > 0, "Invalid call to RemoveVariant, option is not a variant of this instance."))
        RenumberArrayVariants();
}

void Option::ClearVariants() {
    if (OwnsVariants("ClearVariants")) variants.clear();
}

void Option::RenumberArrayVariants() {
    if (variance != OptionVariance::Array) return;
    // The default variant is number 0 and is not in the list, so the others count from 1. They are
    // sorted before numbering to keep their relative order.
    variantParameter = "0";
    std::stable_sort(variants.begin(), variants.end(), [](const auto& one, const auto& other) {
        return CompareNaturally(one->variantParameter, other->variantParameter) < 0;
    });
    for (size_t i = 0; i < variants.size(); ++i)
        variants[i]->variantParameter = std::to_string(i + 1);
}

static std::vector<OptionFactory>& Factories() {
    // Created on first use, so registration works in whichever order the static initialisers of
    // the .cpp files run.
    static std::vector<OptionFactory> factories;  // filled before main() starts
    return factories;
}

bool AddOptionClass(OptionFactory make) {
    Factories().push_back(make);
    // The result exists so that REGISTER_OPTION can make the call by initialising a static
    // variable.
    return true;
}

std::vector<std::unique_ptr<Option>> MakeAllOptions() {
    std::vector<std::unique_ptr<Option>> options;
    for (OptionFactory make : Factories())
        options.push_back(make());
    // Sorted by name, because the order of the factories depends on the linker.
    std::sort(options.begin(), options.end(),
              [](const auto& one, const auto& other) { return one->Name() < other->Name(); });
    // Being stable, this keeps the name order among equals: Audio and Video at 0 and Stats at -1
    // give Stats, Audio, Video.
    SortByOrder(options);
    return options;
}

}  // namespace quib
