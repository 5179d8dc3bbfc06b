#pragma once

#include "engine/data/Describe.h"

/// Described structs as JSON, for saved games and settings. Include this only in a .cpp.
namespace engine {

enum class Layout { Compact, Indented };
enum class UnknownFields { Ignored, Reported };
/// How much of a text could be used. If it was only a part, writing it back would lose the rest.
enum class ReadResult { Nothing, Part, All };

/// The same for any described type, without templates.
std::string WriteRecord(RecordField record, Layout layout);
ReadResult ReadRecord(RecordField record, std::string_view text, const std::string& name,
                      UnknownFields unknown);
bool AreRecordsEqual(RecordField one, RecordField other);

template <class T>
RecordField AsRecord(const T& value) {
    return {const_cast<T*>(&value), DescriptionOf<T>()};  // visitors that only read take the same types
}

/// Fields in the order of their declaration, enumerations as numbers.
template <class T>
std::string ToJson(const T& value, Layout layout = Layout::Compact) {
    return WriteRecord(AsRecord(value), layout);
}

/// Missing fields keep their values, and so do those with a mistake, which is logged under `name`. False if
/// the text isn't JSON at all. An empty text counts as {}.
template <class T>
bool FromJson(T& value, std::string_view text, const std::string& name,
              UnknownFields unknown = UnknownFields::Ignored) {
    return ReadRecord(AsRecord(value), text, name, unknown) != ReadResult::Nothing;
}

/// Whether all described fields are equal, including those in lists, maps and other records.
template <class T>
bool AreEqual(const T& one, const T& other) {
    return AreRecordsEqual(AsRecord(one), AsRecord(other));
}

}  // namespace engine
