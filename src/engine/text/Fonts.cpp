/*
 * Finds fonts by character and remembers the answers. With tries the default font first, then
 * FromSystem, which looks through the system fonts already loaded before it asks Fontconfig.
 * System fonts belong to the map in which Load puts them; nothing is taken out of it, so plain
 * pointers to them stay valid as long as this object lives.
 */
#include "engine/text/Fonts.h"

#include <fontconfig/fontconfig.h>

#include "engine/data/Assets.h"
#include "engine/log/Log.h"

namespace engine {

constexpr char32_t anyLetter = U'a';

Fonts::Fonts() = default;

Fonts::~Fonts() {
    if (system) FcConfigDestroy(system);
}

Font* Fonts::Default() {
    // The flag, not the pointer, tells whether the search is done, since it may have ended with
    // null.
    if (isOwnSought) return own.Get();
    isOwnSought = true;
    const std::string path = "fonts/mplus-1.otf";
    const bool isThere = World::Current().assets.Has(path);  // small tests bring no font of their own
    own = isThere ? Assets::Get<Font>(path) : nullptr;
    if (!own) own = FromSystem(anyLetter);
    return own.Get();
}

Font* Fonts::With(char32_t character) {
    // Null is remembered too, so a character that no font has is searched for only once.
    auto [place, isNew] = known.try_emplace(character);
    if (!isNew) return place->second;
    Font* found = Default();
    if (!found || !found->Has(character)) found = FromSystem(character);
    return known[character] = found;
}

namespace {

struct PatternDeleter {
    void operator()(FcPattern* pattern) const { FcPatternDestroy(pattern); }
};
using Pattern = std::unique_ptr<FcPattern, PatternDeleter>;

Pattern DescribeFontWith(char32_t character) {
    Pattern wanted(FcPatternCreate());
    FcCharSet* characters = FcCharSetCreate();
    FcCharSetAddChar(characters, character);
    FcPatternAddCharSet(wanted.get(), FC_CHARSET, characters);
    // The pattern keeps its own reference.
    FcCharSetDestroy(characters);
    FcPatternAddString(wanted.get(), FC_FAMILY, reinterpret_cast<const FcChar8*>("sans-serif"));
    FcPatternAddString(wanted.get(), FC_LANG, reinterpret_cast<const FcChar8*>("ja"));
    FcPatternAddBool(wanted.get(), FC_OUTLINE, FcTrue);
    FcPatternAddBool(wanted.get(), FC_COLOR, FcFalse);
    return wanted;
}

}  // namespace

Font* Fonts::FromSystem(char32_t character) {
    for (const auto& [path, font] : loaded)
        if (font && font->Has(character)) return font.get();
    if (!system) system = FcInitLoadConfigAndFonts();
    if (!system) return nullptr;

    const Pattern wanted = DescribeFontWith(character);
    // Both substitutions must come before the match: they add the system's rules and the defaults
    // to what is wanted.
    FcConfigSubstitute(system, wanted.get(), FcMatchPattern);
    FcDefaultSubstitute(wanted.get());
    FcResult result;
    const Pattern best(FcFontMatch(system, wanted.get(), &result));
    // Fontconfig answers with some font even if none has the character.
    FcCharSet* characters = nullptr;
    FcChar8* path = nullptr;
    int index = 0;
    if (!best || FcPatternGetCharSet(best.get(), FC_CHARSET, 0, &characters) != FcResultMatch ||
        !FcCharSetHasChar(characters, character) ||
        FcPatternGetString(best.get(), FC_FILE, 0, &path) != FcResultMatch)
        return nullptr;
    FcPatternGetInteger(best.get(), FC_INDEX, 0, &index);
    // The path belongs to the pattern it came from, which lives until this function returns. An
    // index of 0x20001 gives font 1.
    Font* font = Load(reinterpret_cast<const char*>(path), index & 0xffff);  // the upper bits choose variants
    return font && font->Has(character) ? font : nullptr;
}

Font* Fonts::Load(const std::string& path, int index) {
    // The index is part of the key because one file may hold several fonts. A broken file stays as
    // null, so it isn't opened again.
    auto [place, isNew] = loaded.try_emplace(path + ":" + std::to_string(index));
    if (isNew) place->second = Font::Open(path, path, index);
    return place->second.get();
}

}  // namespace engine
