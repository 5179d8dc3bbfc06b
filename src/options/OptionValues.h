#pragma once

#include <optional>
#include <typeinfo>

#include "engine/fields/Enums.h"
#include "options/Option.h"

/// The types of options. Numbers are formatted the same in every locale.
namespace quib {

template <class T>
class ValueOption : public Option {
public:
    void Load(std::string_view text) override { value = text.empty() ? defaultValue : Parse(text); }

    T value{};

protected:
    virtual T Parse(std::string_view text) const = 0;

    T defaultValue{};
};

class OptionToggle : public ValueOption<bool> {
public:
    std::string Save() const override { return value ? "yes" : "no"; }

protected:
    /// "yes", "true", "y" and "1" are true, everything else is false.
    bool Parse(std::string_view text) const override;
};

class OptionString : public ValueOption<std::string> {
public:
    std::string Save() const override { return value; }

protected:
    std::string Parse(std::string_view text) const override { return std::string(text); }
};

/// Invalid numbers give the default.
template <class Number>
class OptionNumber : public ValueOption<Number> {
public:
    std::string Save() const override;

protected:
    Number Parse(std::string_view text) const override;

    // Limits are only applied if both are set.
    std::optional<Number> minValue;
    std::optional<Number> maxValue;
};
using OptionInt = OptionNumber<int>;
using OptionFloat = OptionNumber<float>;

/// Parses the name of a value, or of several flags: "Fire, Ice".
std::optional<int64_t> ParseEnum(std::string_view text, const std::vector<EnumValue>& values);
std::string SaveEnum(int64_t value, const std::vector<EnumValue>& values);
void ReportUnknownEnum(const std::type_info& type, std::string_view text);

template <class Enum>
class OptionEnum : public ValueOption<Enum> {
public:
    std::string Save() const override { return SaveEnum(int64_t(this->value), ValuesOf<Enum>()); }

protected:
    Enum Parse(std::string_view text) const override {
        if (std::optional<int64_t> parsed = ParseEnum(text, ValuesOf<Enum>())) return Enum(*parsed);
        ReportUnknownEnum(typeid(Enum), text);
        return this->defaultValue;
    }
};

/// An option without a value, which only groups its children.
class OptionContainer : public Option {
public:
    void Load(std::string_view) override {}
    std::string Save() const override { return ""; }
};

}  // namespace quib
