#include "story/script/LineProvider.h"

#include "engine/frame/World.h"
#include "engine/locales/Locales.h"

namespace quib {

std::string TranslatedText(const Script& script, const ScriptLine& line) {
    auto& locales = engine::World::Current().Part<engine::Locales>();
    if (!locales.Selected() || locales.Selected() == locales.Available().front().Get()) return line.text;
    const std::string table = script.file.substr(0, script.file.rfind('.'));
    const std::string* text = locales.FindText(table, line.name);
    return text ? *text : line.text;
}

}  // namespace quib
