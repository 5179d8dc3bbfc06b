/*
 * Fills described fields from parsed JSON. Each ValueReader stands for one JSON value and its
 * place in the file; containers and records make further readers for their parts, with a longer
 * place. A value that doesn't fit is logged through Expected, and reading goes on with the next
 * one. References are only handed to the shared FileReader, to be connected later, so whatever
 * drops or replaces values here must first send a Forgetter through them.
 */
#include "engine/data/ValueReader.h"

#include <algorithm>
#include <limits>
#include <nlohmann/json.hpp>

#include "engine/basics/Color.h"
#include "engine/fields/DescribedClass.h"
#include "engine/fields/RawJson.h"

namespace engine {
namespace {

/// Values that a container is about to drop may hold references that still wait to be connected.
class Forgetter : public FieldVisitor {
public:
    using FieldVisitor::Visit;

    explicit Forgetter(FileReader& reader) : reader(reader) {}

    void Visit(const ReferenceField& field) override { reader.ForgetReference(field); }

private:
    FileReader& reader;
};

}  // namespace

void ValueReader::Visit(bool& field) {
    json.is_boolean() ? void(field = json.get<bool>()) : Expected("true or false");
}

void ValueReader::Visit(int& field) {
    ReadInteger(field, std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
}

void ValueReader::Visit(uint64_t& field) {
    ReadInteger(field, 0, std::numeric_limits<uint64_t>::max());
}

void ValueReader::VisitInteger(int64_t& field, int64_t min, int64_t max) {
    // ReadInteger compares the upper limit without a sign, so max must not be negative.
    ReadInteger(field, min, uint64_t(max));
}

template <class Whole>
void ValueReader::ReadInteger(Whole& field, int64_t min, uint64_t max) {
    // The parser stores numbers without a minus as unsigned and the others as signed. So the first
    // kind is only compared with max and the second only with min, which is enough for ranges that
    // include 0. For an int, 3000000000 is above 2147483647 and doesn't fit. 5.0 isn't a whole
    // number here.
    bool fits = json.is_number_unsigned() ? json.get<uint64_t>() <= max
                                          : json.is_number_integer() && json.get<int64_t>() >= min;
    if (fits) return void(field = json.get<Whole>());
    Expected("a whole number");
    // Where unknown fields are ignored, the nearest limit replaces the old value: 3000000000
    // becomes 2147483647 in an int, and -5 becomes 0 in a uint64_t. The mistake is logged all the
    // same, and hasRead stays false.
    if (json.is_number_integer() && reader.IgnoresUnknownFields())
        field = json.is_number_unsigned() ? Whole(max) : Whole(min);
}

void ValueReader::Visit(float& field) {
    ReadReal(field);
}

void ValueReader::Visit(double& field) {
    ReadReal(field);
}

template <class Real>
void ValueReader::ReadReal(Real& field) {
    using Limits = std::numeric_limits<Real>;
    // Compared as double, so that 1e39 is refused for a float instead of becoming infinite.
    if (json.is_number() && std::abs(json.get<double>()) <= Limits::max())
        return void(field = json.get<Real>());
    // JSON has no numbers for these.
    if (json == "Infinity") return void(field = Limits::infinity());
    if (json == "-Infinity") return void(field = -Limits::infinity());
    if (json == "NaN") return void(field = Limits::quiet_NaN());
    Expected("a number");
}

void ValueReader::Visit(std::string& field) {
    json.is_string() ? void(field = json.get_ref<const std::string&>()) : Expected("a text");
}

void ValueReader::Visit(Color& field) {
    auto color = json.is_string() ? Color::FromHex(json.get_ref<const std::string&>()) : std::nullopt;
    color ? void(field = *color) : Expected("a color such as \"#ffc65c\"");
}

void ValueReader::Visit(RawJson& field) {
    field = {json.dump(), reader.File() + ": " + place.Text()};
}

void ValueReader::VisitNumbers(float* numbers, int count) {
    ReadNumbers(numbers, count);
}

void ValueReader::VisitNumbers(int* numbers, int count) {
    ReadNumbers(numbers, count);
}

template <class Number>
void ValueReader::ReadNumbers(Number* numbers, int count) {
    // Indexed by count, which must therefore be from 2 to 4.
    static constexpr const char* expected[] = {"", "", "two numbers", "three numbers", "four numbers"};
    bool isFlat = count == 3 && json.size() == 2;  // z may be missing
    if (!json.is_array() || (int(json.size()) != count && !isFlat)) return Expected(expected[count]);
    // Each number has its own reader: a wrong one is logged and keeps its old value, while the
    // others are still read. A missing z keeps its value, too.
    for (size_t i = 0; i < json.size(); ++i)
        ValueReader(reader, json[i], place).Visit(numbers[i]);
}

void ValueReader::Visit(EnumField& field) {
    if (json.is_array() && field.IsFlags()) {
        int64_t flags = 0;
        for (const Json& name : json) {
            // The field itself serves as scratch space for each name. It is reset first, so an
            // unknown name adds nothing. Names for 1 and 4 give 5, and an empty list gives 0.
            field.Set(0);
            ValueReader(reader, name, place).Visit(field);
            flags |= field.Get();
        }
        return field.Set(flags);
    }
    if (auto value = FindEnumValue(field)) return field.Set(*value);
    std::string names;
    for (const EnumValue& value : field.Values())
        names += std::string(names.empty() ? "" : ", ") + value.name;
    Expected("one of " + names);
    // Takes the nearest value: with 0, 1 and 2 declared, 7 becomes 2. If two are equally near, the
    // first one wins. Flags don't get here with a whole number, since FindEnumValue accepts it.
    // The enumeration must have at least one value.
    if (json.is_number_integer() && reader.IgnoresUnknownFields())
        field.Set(std::ranges::min(field.Values(), {}, [&](const EnumValue& value) {
                      return std::abs(double(value.value) - json.get<double>());
                  }).value);
}

std::optional<int64_t> ValueReader::FindEnumValue(const EnumField& field) const {
    // Combined flags have no name of their own, so the number isn't looked up: 5 is accepted even
    // if only 1 and 4 are declared.
    if (json.is_number_integer() && field.IsFlags()) return json.get<int64_t>();
    for (const EnumValue& value : field.Values())
        if (json.is_string() ? json.get_ref<const std::string&>() == value.name
                             : json.is_number_integer() && json.get<int64_t>() == value.value)
            return value.value;
    return std::nullopt;
}

void ValueReader::Visit(ListField& field) {
    if (!json.is_array() && !json.is_null()) return Expected("a list");
    if (field.Size() > 0) {
        // While the old items still exist. They are then dropped, not reused, so that fields
        // missing in the new JSON don't keep values of an old item.
        Forgetter(reader).Visit(field);
        field.Resize(0);
    }
    // The size of null is 0, so null leaves the list empty.
    field.Resize(json.size());
    for (size_t i = 0; i < json.size(); ++i) {
        std::string number = std::to_string(i + 1);
        ValueReader item(reader, json[i], {&place, " #", number});
        field.VisitItem(i, item);
    }
}

void ValueReader::VisitOptional(ListField& field) {
    if (json.is_null()) {
        Forgetter(reader).Visit(field);
        return field.Resize(0);
    }
    // A value that already exists stays, so fields missing in the JSON keep theirs, unlike in a
    // list.
    field.Resize(1);
    field.VisitItem(0, *this);
}

void ValueReader::Visit(MapField& field) {
    Forgetter(reader).Visit(field);
    field.Clear();
    if (json.is_null()) return;
    if (!json.is_object()) return Expected("entries in {}");
    // Two forms are understood: {"a": 1}, and the list of pairs that RecordWriter writes. An
    // object with this key is taken for the second form.
    if (!json.contains("serializedData")) {
        // Keys arrive as JSON texts here, so a map with whole numbers as keys needs the list of
        // pairs.
        for (const auto& [key, value] : json.items())
            ReadEntry(field, key, &value, {&place, ".", key});
        return;
    }
    const Json& entries = json["serializedData"];
    if (!entries.is_array() && !entries.is_null()) return Expected("a list of entries");
    for (size_t i = 0; i < entries.size(); ++i) {
        std::string number = std::to_string(i + 1);
        Place entryPlace{&place, " #", number};
        const Json& entry = entries[i];
        auto find = [&](const char* name) { return entry.contains(name) ? &entry[name] : nullptr; };
        const Json* key = find("key");
        // A missing key is read as null, which a text or a number refuses, so such an entry is
        // logged and left out. An entry that isn't an object ends the same way, because contains()
        // is false for it.
        ReadEntry(field, key ? *key : Json(), find("value"), entryPlace);
    }
}

/// Entries with an invalid key are left out. Of equal keys the last one counts.
void ValueReader::ReadEntry(MapField& field, const Json& key, const Json* value, const Place& entryPlace) {
    ValueReader keyReader(reader, key, {&entryPlace, ".", "key"});
    field.VisitNewKey(keyReader);
    // Also leaves out a key that was only moved to the nearest limit, since that counts as a
    // mistake.
    if (!keyReader.hasRead) return;
    field.AddNewKey();
    Forgetter forgetter(reader);
    // If the key was there before, the current value is the earlier one. Its references are
    // forgotten and it is cleared, so nothing of it mixes with the new value.
    field.VisitCurrentValue(forgetter);
    field.ClearCurrentValue();
    if (!value) return;
    ValueReader valueReader(reader, *value, entryPlace);
    field.VisitCurrentValue(valueReader);
}

void ValueReader::Visit(RecordField& field) {
    if (!json.is_string() || !field.description.readText) return ReadFields(field.description, field.record);
    // readText may replace what the fields hold, including references noted earlier.
    Forgetter(reader).Visit(field);
    try {
        field.description.readText(field.record, json.get_ref<const std::string&>());
    } catch (const std::exception& exception) {
        // A text that the record refuses is one logged mistake, and the rest of the file is still
        // read.
        reader.LogMistake(place.Text(), exception.what());
    }
}

void ValueReader::Visit(OwnedField& field) {
    Forgetter(reader).Visit(field);
    if (json.is_null()) return field.Clear();
    const std::string className(TextIn(json, "class"));
    if (!field.Make(className))
        return Expected("one of the classes " + field.ClassNames() + ", not \"" + className + "\"");
    // "class" is no field of the object, so it is named here to keep it from being reported as
    // unknown.
    ReadFields(*field.Class(), field.Value(), {"class"});
}

void ValueReader::Visit(const ReferenceField& field) {
    if (!json.is_string() && !json.is_object() && !json.is_null())
        return Expected("the name path of an object, or a file");
    // Only noted, with its place for a later message: the target may not have been read yet.
    reader.AddReference(field, json, place.Text());
}

void ValueReader::ReadFields(const Description& description, void* owner,
                             std::initializer_list<std::string_view> others) {
    if (!json.is_object()) return Expected("fields in {}");
    const std::vector<Field>& fields = description.fields;
    // Goes through the JSON, not through the description, so missing fields aren't touched, and
    // fields are read in the order in which the parser keeps them.
    for (const auto& [name, value] : json.items()) {
        auto hasName = [&name = name](const Field& field) { return field.name == name; };
        auto field = std::find_if(fields.begin(), fields.end(), hasName);
        if (field != fields.end()) {
            ValueReader fieldReader(reader, value, {&place, ".", name});
            field->visit(owner, fieldReader);
        } else if (std::find(others.begin(), others.end(), name) == others.end()) {
            std::vector<std::string_view> known;
            for (const Field& one : fields)
                known.push_back(one.name);
            known.insert(known.end(), others.begin(), others.end());
            std::erase(known, "class");
            reader.LogUnknownField(place, name, known);
        }
    }
    try {
        // Runs once all fields are read, even if some were missing or wrong, so it can't rely on
        // complete data. It doesn't run if the JSON is no object.
        if (description.afterRead) description.afterRead(owner);
    } catch (const std::exception& exception) {
        reader.LogMistake(place.Text(), exception.what());
    }
}

void ValueReader::Expected(std::string_view what) {
    // Only this reader is marked, not the one that made it. ReadEntry relies on the mark to refuse
    // a key.
    hasRead = false;
    reader.LogMistake(place.Text(), "expected " + std::string(what));
}

std::string_view TextIn(const Json& json, const char* name) {
    // For JSON that isn't an object, find() gives end(), so the result is empty then, too.
    // Otherwise it points into the JSON and is valid only as long as that.
    auto found = json.find(name);
    return found != json.end() && found->is_string() ? found->get_ref<const std::string&>()
                                                     : std::string_view();
}

}  // namespace engine
