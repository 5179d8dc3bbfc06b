#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/Engine.h"

/// Registers a class as an option of the game. Belongs in its .cpp file.
#define REGISTER_OPTION(Class)                                 \
    [[maybe_unused]] static const bool is##Class##Registered = \
        quib::AddOptionClass([] { return quib::Option::Make<Class>(#Class); });

namespace quib {

/// Whether an option can have variants: one for each name, or numbered ones.
enum class OptionVariance { Single, Dictionary, Array };

/// A build option: set when the game is built, and applied once when it starts. Has a value in text form, and
/// can have child options:
///
///     class OptionStats : public OptionToggle {
///         void Configure() override { category = "Game"; }
///         void Apply() override { ... }
///     };
class Option {
public:
    virtual ~Option() = default;

    /// The class OptionStats becomes the option "Stats".
    template <class T>
    static std::unique_ptr<Option> Make(std::string_view className);

    const std::string& Name() const { return name; }
    const std::string& Category() const { return category; }
    int ApplyOrder() const { return applyOrder; }
    /// Such as "Sound/Volume". A colon precedes the name of a variant: "Player:2/Colour".
    std::string Path() const;

    /// The option it is a child or a variant of.
    Option* Parent() const { return parent; }
    const std::vector<std::unique_ptr<Option>>& Children() const { return children; }
    Option* GetChild(std::string_view childName) const;

    /// Empty text selects the default.
    virtual void Load(std::string_view text) = 0;
    virtual std::string Save() const = 0;
    /// Also applies its variants and children. Overrides must call it first.
    virtual void Apply();
    /// Applies the whole tree this option belongs to.
    void ApplyFromRoot();

    // If there can be variants, the option itself is the first one and owns the others.

    OptionVariance Variance() const { return variance; }
    bool IsDefaultVariant() const { return isDefaultVariant; }
    const std::string& VariantDefaultParameter() const { return variantDefaultParameter; }
    const std::string& VariantParameter() const { return variantParameter; }
    const std::vector<std::unique_ptr<Option>>& Variants() const { return variants; }
    /// Renames this variant. Throws if another one has that name.
    void SetVariantParameter(std::string_view value);

    // Only for the first variant. Otherwise they log an error and do nothing.

    /// Null if there is none and `create` is false.
    Option* GetVariant(std::string_view parameter, bool create = true);
    /// Renumbers numbered variants.
    Option* AddVariant(std::string_view parameter);
    void RemoveVariant(const Option& variant);
    void ClearVariants();

protected:
    /// Called once after creation. Set the fields below here, and add child options.
    virtual void Configure() {}

    template <class T>
    void AddChild(std::string_view className) {
        Add(children, Make<T>(className));
    }

    std::string category = "General";
    int applyOrder = 0;  // lower ones are applied first
    OptionVariance variance = OptionVariance::Single;
    std::string variantDefaultParameter;

private:
    void SetUp(std::string_view className);
    Option& Add(std::vector<std::unique_ptr<Option>>& list, std::unique_ptr<Option> added);
    /// Logs an error that names the caller if not.
    bool OwnsVariants(std::string_view operation) const;
    void RenumberArrayVariants();

    std::unique_ptr<Option> (*makeAnother)(std::string_view className) = nullptr;
    std::string name;
    std::string variantParameter;
    bool isDefaultVariant = false;
    Option* parent = nullptr;
    std::vector<std::unique_ptr<Option>> children;
    std::vector<std::unique_ptr<Option>> variants;
};

template <class T>
std::unique_ptr<Option> Option::Make(std::string_view className) {
    std::unique_ptr<Option> option = std::make_unique<T>();
    option->makeAnother = &Make<T>;
    option->SetUp(className);
    return option;
}

using OptionFactory = std::unique_ptr<Option> (*)();
bool AddOptionClass(OptionFactory make);
/// Creates one option of each class, in the order in which to apply them.
std::vector<std::unique_ptr<Option>> MakeAllOptions();

}  // namespace quib
