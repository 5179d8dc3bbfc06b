#pragma once

#include <initializer_list>
#include <map>
#include <set>
#include <utility>

#include "engine/frame/Tasks.h"
#include "engine/frame/World.h"
#include "engine/locales/Locale.h"

namespace engine {

class StringTable;

/// The game's languages, and its texts in each.
///
///     texts/locales.json      {"class": "LocaleList", "locales": ["texts/en.json", "texts/ja.json"]}
///     texts/ja.json           {"class": "Locale", "code": "ja", "name": "日本語"}
///     texts/ja/Menus.json     {"play": "はじめる", "stars": "星 {count}/{all}"}
///
/// Each language has a folder with one file per subject. Translators see what is missing by comparing a file
/// with that of the first language, which also stands in for missing texts.
///
///     auto& locales = World::Current().Part<Locales>();
///     title = locales.Text("Menus", "play");
///     stars = locales.Text("Menus", "stars", {{"count", "3"}, {"all", "5"}});
class Locales : public WorldPart {
public:
    Locales();
    ~Locales() override;

    /// In the order in which players see them. Empty if there are no texts, as in small tests.
    const std::vector<Ref<Locale>>& Available() const { return available; }
    /// The first one unless another was selected; null if there is none.
    Locale* Selected() const { return selected.Get(); }
    void Select(Locale& locale);
    Multicast<Locale*> OnSelected;

    /// Null if the game doesn't speak it.
    Locale* Find(std::string_view code) const;
    /// The one that suits the player's system best.
    Locale* FindForSystem() const;
    /// The system's language: "en", "ja", "zh-Hant", or "und" if it doesn't say.
    static std::string SystemLanguage();

    using Placeholders = std::initializer_list<std::pair<std::string_view, std::string_view>>;

    /// The text in the selected language. If it is missing, this is logged once, and the first language
    /// stands in or, failing that, the text's own name: "Menus/play".
    std::string Text(const std::string& table, const std::string& key, Placeholders placeholders = {});
    /// Null if the selected language has no such text. Doesn't log.
    const std::string* FindText(const std::string& table, const std::string& key);

    /// A table is loaded when its first text is needed. To have it ready before:
    ///
    ///     co_await locales.Preload("DialogNamesMapping");
    Ref<Task> Preload(const std::string& table);

private:
    struct LoadedTable {
        std::shared_ptr<StringTable> table;
        Ref<Task> loading;
    };

    const StringTable& TableIn(const Locale& locale, const std::string& table);
    const std::string* FindTextIn(Locale* locale, const std::string& table, const std::string& key);

    std::vector<Ref<Locale>> available;
    Ref<Locale> selected;
    std::map<std::string, LoadedTable> tables;  // by the path of their file
    std::set<std::string> reported;
};

}  // namespace engine
