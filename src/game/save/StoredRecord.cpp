#include "game/save/StoredRecord.h"

#include "engine/data/Preferences.h"
#include "engine/log/Log.h"

namespace quib {

/// A hundred times the size of a complete saved game, to protect the memory from damaged files.
static constexpr size_t longestRecord = 8 << 20;

ReadResult ReadStored(RecordField record, const std::string& text, const std::string& name) {
    const bool canBeRecord = text.starts_with('{') && text.size() <= longestRecord;
    const ReadResult understood =
        canBeRecord ? ReadRecord(record, text, name, UnknownFields::Ignored) : ReadResult::Nothing;
    if (understood == ReadResult::All) return understood;
    LogWarning(understood == ReadResult::Part
                   ? "{0} holds things that this version of the game doesn't know; it is kept as {0}.broken"
                   : "{0} can't be read; it is kept as {0}.broken",
               name);
    World::Current().Part<Preferences>().SaveBrokenText(name, text);
    return understood;
}

}  // namespace quib
