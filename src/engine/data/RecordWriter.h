#pragma once

#include <string>
#include <string_view>

#include "engine/fields/Field.h"

namespace engine {

/// Appends fields to a text as JSON: in the order of their declaration, enumerations as numbers, real numbers
/// with the fewest digits that read back equal.
class RecordWriter : public FieldVisitor {
public:
    RecordWriter(std::string& text, bool isIndented) : text(text), isIndented(isIndented) {}

    void Visit(bool& field) override { text += field ? "true" : "false"; }
    void Visit(int& field) override { WriteNumber(field); }
    void Visit(uint64_t& field) override { WriteNumber(field); }
    void VisitInteger(int64_t& field, int64_t, int64_t) override { WriteNumber(field); }
    void Visit(float& field) override { WriteReal(field); }
    void Visit(double& field) override { WriteReal(field); }
    void Visit(std::string& field) override { WriteText(field); }
    void Visit(Color& field) override;
    void Visit(RawJson& field) override;
    void VisitNumbers(float* numbers, int count) override;
    void VisitNumbers(int* numbers, int count) override;
    void Visit(EnumField& field) override { WriteNumber(field.Get()); }
    void Visit(const ReferenceField& field) override;
    void Visit(ListField& field) override;
    void VisitOptional(ListField& field) override;
    void Visit(MapField& field) override;
    void Visit(RecordField& field) override;
    void Visit(OwnedField& field) override;

private:
    void WriteFields(const Description& description, void* owner);
    void WriteName(std::string_view name);
    void WriteText(std::string_view value);
    template <class Number>
    void WriteNumber(Number number);
    template <class Real>
    void WriteReal(Real number);
    template <class Number>
    void WriteNumbers(Number* numbers, int count);

    void Open(char bracket);
    /// Before each item of a list and each entry of a record.
    void StartItem();
    void Close(char bracket);
    void StartLine();

    std::string& text;
    const bool isIndented;
    int depth = 0;
    bool isFirstItem = true;
};

}  // namespace engine
