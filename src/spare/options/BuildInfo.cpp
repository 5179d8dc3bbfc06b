/*
 * Converts a BuildInfo to and from JSON text through the engine's functions, naming the text
 * DEFAULT_NAME when reading.
 */
#include "spare/options/BuildInfo.h"

#include "engine/data/Record.h"

namespace quib {

BuildInfo BuildInfo::FromJson(std::string_view text) {
    BuildInfo info;
    engine::FromJson(info, text, DEFAULT_NAME);
    return info;
}

std::string BuildInfo::ToJson(bool pretty) const {
    return engine::ToJson(*this, pretty ? Layout::Indented : Layout::Compact);
}

}  // namespace quib
