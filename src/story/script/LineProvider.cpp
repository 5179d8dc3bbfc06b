#include "story/script/LineProvider.h"

#include <set>

#include "engine/frame/World.h"
#include "engine/locales/Locales.h"
#include "engine/log/Log.h"

namespace quib {

/// Reports each line only once.
static void ReportMissing(const std::string& table, const ScriptLine& line) {
    struct Reported : engine::WorldPart {
        std::set<std::string> lines;
    };
    if (engine::World::Current().Part<Reported>().lines.insert(table + "/" + line.name).second)
        engine::LogWarning("{0}: \"{1}\" isn't translated", table, line.name);
}

std::string TranslatedText(const Script& script, const ScriptLine& line) {
    auto& locales = engine::World::Current().Part<engine::Locales>();
    if (!locales.Selected() || locales.Selected() == locales.Available().front().Get()) return line.text;
    const std::string table = script.file.substr(0, script.file.rfind('.'));
    const std::string* text = locales.FindText(table, line.name);
    if (text && !text->empty()) return *text;
    ReportMissing(table, line);
    return line.text;
}

}  // namespace quib
