#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/Engine.h"

/// Makes a class one of the options of the game. Stands in its .cpp.
#define REGISTER_OPTION(Class)                                 \
    [[maybe_unused]] static const bool is##Class##Registered = \
        quib::AddOptionClass([] { return quib::Option::Make<Class>(#Class); });

namespace quib {

/// Whether there may be several of an option: one for each name, or numbered ones.
enum class OptionVariance { Single, Dictionary, Array };

/// Something that is decided when the game is built, and done once when it starts. It has a value in text,
/// and may have others below it:
///
///     class OptionStats : public OptionToggle {
///         void Configure() override { category = "Game"; }
///         void Apply() override { ... }
///     };
class Option {
public:
    virtual ~Option() = default;

    /// A class called OptionStats makes the option "Stats".
    template <class T>
    static std::unique_ptr<Option> Make(std::string_view className);

    const std::string& Name() const { return name; }
    const std::string& Category() const { return category; }
    int ApplyOrder() const { return applyOrder; }
    /// "Sound/Volume"; what stands after a colon is the variant: "Player:2/Colour".
    std::string Path() const;

    /// The one it belongs to: as a child, or as a variant.
    Option* Parent() const { return parent; }
    const std::vector<std::unique_ptr<Option>>& Children() const { return children; }
    Option* GetChild(std::string_view childName) const;

    /// No text: its default.
    virtual void Load(std::string_view text) = 0;
    virtual std::string Save() const = 0;
    /// Also applies its variants and what lies below it. Call it first from yours.
    virtual void Apply();
    /// With all others of which it is a part.
    void ApplyFromRoot();

    // If there can be several variants, the option itself is the first, and keeps the others.

    OptionVariance Variance() const { return variance; }
    bool IsDefaultVariant() const { return isDefaultVariant; }
    const std::string& VariantDefaultParameter() const { return variantDefaultParameter; }
    const std::string& VariantParameter() const { return variantParameter; }
    const std::vector<std::unique_ptr<Option>>& Variants() const { return variants; }
    /// None if there is none.
    Option* FindVariant(std::string_view parameter);
    /// Makes one if needed. Numbered ones are then renumbered. None if this isn't the first of several.
    Option* GetVariant(std::string_view parameter);
    /// Numbered ones are then renumbered.
    void RemoveVariant(const Option& variant);
    void ClearVariants() { variants.clear(); }

protected:
    /// Once, when it is made: sets the fields below, and adds what lies below it.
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
    void NumberVariants();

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
/// New ones of all classes, in the order in which they are applied.
std::vector<std::unique_ptr<Option>> MakeAllOptions();

}  // namespace quib
