#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/data/FileReader.h"

namespace engine {

/// Where in a file we are. Becomes a text only when there is something to say.
struct Place {
    const Place* outer;
    const char* separator;
    std::string_view name;

    std::string Text() const { return (outer ? outer->Text() + separator : "") + std::string(name); }
};

/// Reads one JSON value into a field of any type.
class ValueReader : public FieldVisitor {
public:
    ValueReader(FileReader& reader, const Json& json, const Place& place)
        : reader(reader), json(json), place(place) {}

    void Visit(bool& field) override;
    void Visit(int& field) override;
    void Visit(float& field) override;
    void Visit(double& field) override;
    void Visit(std::string& field) override;
    void Visit(Color& field) override;
    void VisitNumbers(float* numbers, int count) override;
    void VisitNumbers(int* numbers, int count) override;
    void Visit(EnumField& field) override;
    void Visit(ListField& field) override;
    void Visit(RecordField& field) override;
    void Visit(const ReferenceField& field) override;

    /// `others` are entries that somebody else reads.
    void ReadFields(const Description& description, void* owner,
                    std::initializer_list<std::string_view> others = {});

private:
    bool Means(const EnumValue& value) const;
    template <class Number>
    void ReadNumbers(Number* numbers, int count);
    void Expected(std::string_view what);

    FileReader& reader;
    const Json& json;
    const Place place;
};

/// The text of an entry; empty if there is none.
std::string_view TextIn(const Json& json, const char* name);

}  // namespace engine
