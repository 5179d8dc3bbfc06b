/*
 * Reads the list of languages at construction, selects the first, and answers lookups from string
 * tables cached by file path. A lookup runs from Text through FindText and FindTextIn to TableIn,
 * which reads a table on the spot if the cache holds no finished one. Preload fills the same cache
 * on a task, so while an entry's `loading` is set, another thread may still be writing its table.
 */
#include "engine/locales/Locales.h"

#include <SDL_locale.h>
#include <SDL_stdinc.h>

#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/locales/StringTable.h"
#include "engine/log/Log.h"

namespace engine {
namespace {

class LocaleList : public Asset {
public:
    std::vector<Ref<Locale>> locales;

private:
    BOOST_DESCRIBE_CLASS(LocaleList, (Asset), (locales), (), ())
};
REGISTER_ASSET(LocaleList)
REGISTER_ASSET(Locale)

/// The code without country or script.
std::string_view LanguageOf(std::string_view code) {
    // "zh-Hans" gives "zh". Without a hyphen find returns npos, so "en" stays whole.
    return code.substr(0, code.find('-'));
}

/// Replaces {name} by the value of that name. Unknown names stay, so that somebody notices.
std::string Fill(std::string_view text, Locales::Placeholders placeholders) {
    std::string filled;
    while (!text.empty()) {
        size_t start = text.find('{');
        filled += text.substr(0, start);
        if (start == text.npos) break;
        text.remove_prefix(start);
        // Without a closing brace, npos + 1 wraps to 0, and the whole rest counts as the
        // placeholder. For "{count}/{all}" the length is 7, and the name is the 5 characters
        // inside.
        size_t length = text.find('}') + 1;
        std::string_view placeholder = text.substr(0, length == 0 ? text.npos : length);
        std::string_view shown = placeholder;
        for (const auto& [name, value] : placeholders)
            if (placeholder.substr(1, placeholder.size() - 2) == name) shown = value;
        filled += shown;
        // Only what follows is searched again, so braces within a value are shown as they are.
        text.remove_prefix(placeholder.size());
    }
    return filled;
}

}  // namespace

Locales::Locales() {
    Assets& assets = World::Current().assets;
    if (!assets.Has("texts/locales.json")) return;
    auto* list = Assets::Get<LocaleList>("texts/locales.json");
    if (!list) return;
    available = list->locales;
    // Find and FindForSystem use each entry without a check, so null ones must go before anything
    // is selected.
    std::erase(available, nullptr);  // a mistake in the file, which has been reported
    if (!available.empty()) selected = available.front();
}

Locales::~Locales() = default;

void Locales::Select(Locale& locale) {
    if (selected == &locale) return;
    // Set before the call, so that listeners who ask for texts already get the new language.
    selected = &locale;
    OnSelected(&locale);
}

Locale* Locales::Find(std::string_view code) const {
    for (const Ref<Locale>& locale : available)
        if (locale->Code() == code) return locale.Get();
    return nullptr;
}

// An exact code wins, then the first locale of the same language: for "zh-Hant", a game with "en"
// and "zh-Hans" picks "zh-Hans".
Locale* Locales::FindForSystem() const {
    std::string wanted = SystemLanguage();
    if (Locale* same = Find(wanted)) return same;
    for (const Ref<Locale>& locale : available)
        if (LanguageOf(locale->Code()) == LanguageOf(wanted)) return locale.Get();
    return available.empty() ? nullptr : available.front().Get();
}

std::string Locales::SystemLanguage() {
    // SDL allocates this list, the most preferred locale first, and wants it back through
    // SDL_free.
    std::unique_ptr<SDL_Locale, decltype(&SDL_free)> preferred(SDL_GetPreferredLocales(), &SDL_free);
    if (!preferred || !preferred->language) return "und";
    std::string language = preferred->language;
    std::string country = preferred->country ? preferred->country : "";
    if (language != "zh") return language;
    bool isTraditional = country == "TW" || country == "HK" || country == "MO";
    return isTraditional ? "zh-Hant" : "zh-Hans";
}

std::string Locales::Text(const std::string& table, const std::string& key, Placeholders placeholders) {
    const std::string* text = FindText(table, key);
    if (text) return Fill(*text, placeholders);
    std::string name = table + "/" + key;
    if (!selected) return name;
    // The code is part of the entry, so a text missing in two languages is logged once for each.
    if (reported.insert(selected->Code() + "/" + name).second)
        LogWarning("there is no text {0} in \"{1}\"", name, selected->Code());
    text = FindTextIn(available.front().Get(), table, key);
    return text ? Fill(*text, placeholders) : name;
}

const std::string* Locales::FindText(const std::string& table, const std::string& key) {
    return FindTextIn(selected.Get(), table, key);
}

const std::string* Locales::FindTextIn(Locale* locale, const std::string& table, const std::string& key) {
    return locale ? TableIn(*locale, table).Find(key) : nullptr;
}

static std::string PathOf(const Locale& locale, const std::string& table) {
    return "texts/" + locale.Code() + "/" + table + ".json";
}

const StringTable& Locales::TableIn(const Locale& locale, const std::string& name) {
    std::string path = PathOf(locale, name);
    auto& [table, loading] = tables[path];
    if (!table || loading) {  // this caller can't wait for the task
        // Replaces a table that the task may still be writing. The task's lambda shares ownership
        // of the old one, which thus lives until the task is done with it.
        table = std::make_shared<StringTable>();
        table->Read(World::Current().assets.FullPath(path));
        loading = nullptr;
    }
    table->LogMistakes(path);
    return *table;
}

Ref<Task> Locales::Preload(const std::string& name) {
    if (!selected) return nullptr;
    std::string path = PathOf(*selected, name);
    auto& [table, loading] = tables[path];
    // A repeated call gets the task of the first, or null once TableIn has read the table itself.
    if (table) return loading;
    table = std::make_shared<StringTable>();
    // The task has its own pointer and path, so it never touches the map, which other lookups may
    // change meanwhile.
    loading = World::Current().tasks.Run(
        [table = table, file = World::Current().assets.FullPath(path)] { table->Read(file); });
    return loading;
}

}  // namespace engine
