#pragma once

#include "engine/data/Describe.h"

/// Described structs as JSON text, for saved games and settings. Include this in a .cpp only.
namespace engine {

enum class Layout { Compact, Indented };
enum class UnknownFields { Ignored, Reported };
/// How much of a text could be used. If only a part, writing it again would lose something.
enum class Understood { Nothing, Part, All };

/// The general forms, for any described thing.
std::string WriteRecord(RecordField record, Layout layout);
Understood ReadRecord(RecordField record, std::string_view text, const std::string& name,
                      UnknownFields unknown);
bool AreRecordsEqual(RecordField one, RecordField other);

template <class T>
RecordField AsRecord(const T& value) {
    return {const_cast<T*>(&value),
            DescriptionOf<T>()};  // the visitors that only look at it share their types
}

/// Fields in the order in which they are declared, enumerations as numbers.
template <class T>
std::string ToJson(const T& value, Layout layout = Layout::Compact) {
    return WriteRecord(AsRecord(value), layout);
}

/// Missing fields stay as they are, and so do those with a mistake, which is logged with the name given here.
/// False if the text is no JSON at all; an empty one stands for {}.
template <class T>
bool FromJson(T& value, std::string_view text, const std::string& name,
              UnknownFields unknown = UnknownFields::Ignored) {
    return ReadRecord(AsRecord(value), text, name, unknown) != Understood::Nothing;
}

/// Whether all described fields are equal, including those in lists, maps and other records.
template <class T>
bool AreEqual(const T& one, const T& other) {
    return AreRecordsEqual(AsRecord(one), AsRecord(other));
}

}  // namespace engine
