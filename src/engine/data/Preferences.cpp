#include "engine/data/Preferences.h"

#include <cstdio>

#include "engine/data/Record.h"
#include "engine/data/WholeFile.h"
#include "engine/log/Log.h"

namespace engine {
namespace {

struct PreferencesFile {
    StoredMap<std::string, std::string> texts;
};
BOOST_DESCRIBE_STRUCT(PreferencesFile, (), (texts))

}  // namespace

Preferences::~Preferences() {
    Flush();
}

void Preferences::SetFolder(const std::string& folder) {
    path = folder + "/preferences.json";
    Read(path) || Read(path + ".previous");
}

bool Preferences::Read(const std::string& from) {
    std::optional<std::string> text = ReadWholeFile(from);
    if (!text) return false;
    PreferencesFile file;
    if (!text->empty() && FromJson(file, *text, from)) {
        texts = std::move(file.texts);
        return true;
    }
    LogError("{0} is broken; it is kept as {0}.broken", from);
    std::rename(from.c_str(), (from + ".broken").c_str());
    return false;
}

const std::string& Preferences::Get(const std::string& key) const {
    static const std::string none;
    const std::string* text = texts.Find(key);
    return text ? *text : none;
}

void Preferences::Set(const std::string& key, std::string text) {
    std::string& stored = texts[key];
    hasChanged = hasChanged || stored != text;
    stored = std::move(text);
}

void Preferences::Remove(const std::string& key) {
    hasChanged = texts.Remove(key) || hasChanged;
}

bool Preferences::Flush() {
    if (!hasChanged || path.empty()) return true;
    hasChanged = !WriteWholeFile(path, ToJson(PreferencesFile{texts}, Layout::Indented));
    return !hasChanged;
}

}  // namespace engine
