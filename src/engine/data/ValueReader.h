/*
 * Takes one JSON value, with the place it came from, to a field whose type picks the matching
 * Visit overload. Private templates let number types share their reading. The outcome is kept in a
 * flag that starts out true and turns false after a mistake.
 */
#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

#include "engine/data/FileReader.h"

namespace engine {

/// Reads one JSON value into a field of any type.
class ValueReader : public FieldVisitor {
public:
    using FieldVisitor::Visit;

    // The reader and the JSON are held by reference, so both must outlive this object; a temporary
    // Json would be gone after the statement that passed it. The place is a copy.
    ValueReader(FileReader& reader, const Json& json, const Place& place)
        : reader(reader), json(json), place(place) {}

    void Visit(bool& field) override;
    void Visit(int& field) override;
    void Visit(uint64_t& field) override;
    void VisitInteger(int64_t& field, int64_t min, int64_t max) override;
    void Visit(float& field) override;
    void Visit(double& field) override;
    void Visit(std::string& field) override;
    void Visit(Color& field) override;
    void Visit(RawJson& field) override;
    void VisitNumbers(float* numbers, int count) override;
    void VisitNumbers(int* numbers, int count) override;
    void Visit(EnumField& field) override;
    void Visit(ListField& field) override;
    void VisitOptional(ListField& field) override;
    void Visit(MapField& field) override;
    void Visit(RecordField& field) override;
    void Visit(OwnedField& field) override;
    void Visit(const ReferenceField& field) override;

    /// `others` are entries that other code reads.
    void ReadFields(const Description& description, void* owner,
                    std::initializer_list<std::string_view> others = {});

private:
    // The bounds differ in type so that one template spans all whole numbers: a minimum down to
    // -2^63, and a maximum up to 2^64 - 1, which no int64_t holds.
    template <class Whole>
    void ReadInteger(Whole& field, int64_t min, uint64_t max);
    template <class Real>
    void ReadReal(Real& field);
    template <class Number>
    void ReadNumbers(Number* numbers, int count);
    std::optional<int64_t> FindEnumValue(const EnumField& field) const;
    void ReadEntry(MapField& field, const Json& key, const Json* value, const Place& entryPlace);
    void Expected(std::string_view what);

    FileReader& reader;
    const Json& json;
    const Place place;
    bool hasRead = true;  // false after a mistake
};

/// The text of an entry, or an empty one if it is missing.
std::string_view TextIn(const Json& json, const char* name);

}  // namespace engine
