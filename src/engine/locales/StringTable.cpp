/*
 * Turns a JSON file into a map of texts and keeps the good entries when others are bad. Nothing
 * here is locked: a Read on another thread must be over before Find or LogMistakes is called.
 */
#include "engine/locales/StringTable.h"

#include <nlohmann/json.hpp>

#include "engine/basics/WholeFile.h"
#include "engine/data/FileReader.h"
#include "engine/log/Log.h"

namespace engine {

void StringTable::Read(const std::string& path) {
    std::optional<std::string> file = ReadWholeFile(path);
    if (!file) return void(mistakes = "can't be read");
    std::shared_ptr<const Json> json = ParseJson(*file, mistakes);
    if (!json) return;
    if (!json->is_object()) return void(mistakes = "expected texts in {}");
    for (const auto& [key, text] : json->items()) {
        // {"a": 1, "b": "x"} keeps b and notes "a: expected a text".
        if (text.is_string())
            texts[key] = text;
        else
            mistakes += (mistakes.empty() ? "" : "; ") + key + ": expected a text";
    }
}

const std::string* StringTable::Find(const std::string& key) const {
    auto text = texts.find(key);
    // The result points into the map, so it lasts only as long as the table.
    return text == texts.end() || text->second.empty() ? nullptr : &text->second;
}

void StringTable::LogMistakes(const std::string& path) {
    if (!mistakes.empty()) LogError("{0}: {1}", path, mistakes);
    mistakes.clear();
}

}  // namespace engine
