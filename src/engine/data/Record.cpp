/*
 * Writes described records as JSON, reads them back and compares them, by sending visitors through
 * their fields. Writing needs one RecordWriter. Reading parses the text with a FileReader, lets a
 * ValueReader fill the record, and then has the FileReader connect the references that were noted
 * on the way. Comparing makes no JSON: it flattens both records into bytes with a Fingerprint.
 */
#include "engine/data/Record.h"

#include "engine/basics/Color.h"
#include "engine/data/RecordWriter.h"
#include "engine/data/ValueReader.h"
#include "engine/fields/RawJson.h"

namespace engine {
namespace {

/// Joins the bytes of all fields: two records are equal if these are.
class Fingerprint : public FieldVisitor {
public:
    std::string bytes;

    void Visit(bool& field) override { Add(field); }
    void Visit(int& field) override { Add(field); }
    void Visit(uint64_t& field) override { Add(field); }
    void VisitInteger(int64_t& field, int64_t, int64_t) override { Add(field); }
    void Visit(float& field) override { Add(field + 0.0f); }  // 0 and -0 are equal
    void Visit(double& field) override { Add(field + 0.0); }
    void Visit(std::string& field) override {
        // The size comes first, so that neighbours can't blur: "ab", "c" and "a", "bc" would
        // otherwise give the same bytes.
        Add(field.size());
        bytes += field;
    }
    void Visit(Color& field) override { VisitNumbers(&field.r, 4); }
    void Visit(RawJson& field) override { Visit(field.text); }
    void VisitNumbers(float* numbers, int count) override {
        for (int i = 0; i < count; ++i)
            Visit(numbers[i]);
    }
    void VisitNumbers(int* numbers, int count) override {
        for (int i = 0; i < count; ++i)
            Add(numbers[i]);
    }
    void Visit(EnumField& field) override { Add(field.Get()); }
    void Visit(const ReferenceField& field) override { Add(field.Id().Key()); }
    void Visit(ListField& field) override {
        Add(field.Size());
        FieldVisitor::Visit(field);
    }
    void Visit(MapField& field) override {
        Add(field.Size());
        FieldVisitor::Visit(field);
    }
    void Visit(RecordField& field) override {
        // RecordWriter makes the same call, so both see the fields as this hook leaves them.
        // Comparing can therefore change a record.
        if (field.description.beforeWrite) field.description.beforeWrite(field.record);
        FieldVisitor::Visit(field);
    }
    void Visit(OwnedField& field) override {
        // The description's address, null if nothing is owned. Objects of different classes differ
        // even if their fields match.
        Add(field.Class());
        FieldVisitor::Visit(field);
    }

private:
    template <class T>
    void Add(const T& value) {
        bytes.append(reinterpret_cast<const char*>(&value), sizeof(value));
    }
};

std::string BytesOf(RecordField record) {
    Fingerprint fingerprint;
    fingerprint.Visit(record);
    return std::move(fingerprint.bytes);
}

}  // namespace

std::string WriteRecord(RecordField record, Layout layout) {
    std::string text;
    RecordWriter(text, layout == Layout::Indented).Visit(record);
    return text;
}

ReadResult ReadRecord(RecordField record, std::string_view text, const std::string& name,
                      UnknownFields unknown) {
    // No visitor runs, so afterRead isn't called either.
    if (text.empty()) return ReadResult::All;
    FileReader reader(name);
    if (unknown == UnknownFields::Ignored) reader.IgnoreUnknownFields();
    const Json* json = reader.ParseText(text);
    if (!json) return ReadResult::Nothing;
    ValueReader(reader, *json, {nullptr, "", ""}).Visit(record);
    // Must follow the visit, which only collects the references.
    reader.ConnectReferences();
    return reader.HasSkippedData() ? ReadResult::Part : ReadResult::All;
}

bool AreRecordsEqual(RecordField one, RecordField other) {
    return BytesOf(one) == BytesOf(other);
}

}  // namespace engine
