#include "engine/data/ValueReader.h"

#include <algorithm>
#include <limits>
#include <nlohmann/json.hpp>

#include "engine/data/Color.h"

namespace engine {

void ValueReader::Visit(bool& field) {
    json.is_boolean() ? void(field = json.get<bool>()) : Expected("true or false");
}

void ValueReader::Visit(int& field) {
    using Limits = std::numeric_limits<int>;
    bool fits = json.is_number_integer() && json >= Limits::min() && json <= Limits::max();
    fits ? void(field = json.get<int>()) : Expected("a whole number");
}

void ValueReader::Visit(float& field) {
    json.is_number() ? void(field = json.get<float>()) : Expected("a number");
}

void ValueReader::Visit(double& field) {
    json.is_number() ? void(field = json.get<double>()) : Expected("a number");
}

void ValueReader::Visit(std::string& field) {
    json.is_string() ? void(field = json.get_ref<const std::string&>()) : Expected("a text");
}

void ValueReader::Visit(Color& field) {
    auto color = json.is_string() ? Color::FromHex(json.get_ref<const std::string&>()) : std::nullopt;
    color ? void(field = *color) : Expected("a color such as \"#ffc65c\"");
}

void ValueReader::VisitNumbers(float* numbers, int count) {
    ReadNumbers(numbers, count);
}

void ValueReader::VisitNumbers(int* numbers, int count) {
    ReadNumbers(numbers, count);
}

template <class Number>
void ValueReader::ReadNumbers(Number* numbers, int count) {
    static constexpr const char* expected[] = {"", "", "two numbers", "three numbers", "four numbers"};
    bool isFlat = count == 3 && json.size() == 2;  // a place in the plane needs no third
    if (!json.is_array() || (int(json.size()) != count && !isFlat)) return Expected(expected[count]);
    for (size_t i = 0; i < json.size(); ++i)
        ValueReader(reader, json[i], place).Visit(numbers[i]);
}

void ValueReader::Visit(EnumField& field) {
    std::string names;
    for (const EnumValue& value : field.Values()) {
        if (Means(value)) return field.Set(value.value);
        names += std::string(names.empty() ? "" : ", ") + value.name;
    }
    Expected("one of " + names);
}

bool ValueReader::Means(const EnumValue& value) const {
    if (json.is_string()) return json.get_ref<const std::string&>() == value.name;
    return json.is_number_integer() && json.get<long long>() == value.value;
}

void ValueReader::Visit(ListField& field) {
    if (!json.is_array()) return Expected("a list");
    field.Resize(json.size());
    for (size_t i = 0; i < json.size(); ++i) {
        std::string number = std::to_string(i + 1);
        ValueReader item(reader, json[i], {&place, " #", number});
        field.VisitItem(i, item);
    }
}

void ValueReader::Visit(RecordField& field) {
    ReadFields(field.description, field.record);
}

void ValueReader::Visit(const ReferenceField& field) {
    if (!json.is_string() && !json.is_object() && !json.is_null())
        return Expected("the name path of an object, or a file");
    reader.AddReference(field, json, place.Text());
}

void ValueReader::ReadFields(const Description& description, void* owner,
                             std::initializer_list<std::string_view> others) {
    if (!json.is_object()) return Expected("fields in {}");
    const std::vector<Field>& fields = description.fields;
    for (const auto& [name, value] : json.items()) {
        auto hasName = [&name = name](const Field& field) { return field.name == name; };
        auto field = std::find_if(fields.begin(), fields.end(), hasName);
        if (field != fields.end()) {
            ValueReader fieldReader(reader, value, {&place, ".", name});
            field->visit(owner, fieldReader);
        } else if (std::find(others.begin(), others.end(), name) == others.end()) {
            reader.LogMistake(place.Text(), "there is no field \"" + name + "\"");
        }
    }
}

void ValueReader::Expected(std::string_view what) {
    reader.LogMistake(place.Text(), "expected " + std::string(what));
}

std::string_view TextIn(const Json& json, const char* name) {
    auto found = json.find(name);
    return found != json.end() && found->is_string() ? found->get_ref<const std::string&>()
                                                     : std::string_view();
}

}  // namespace engine
