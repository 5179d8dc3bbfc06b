#include "engine/text/Fonts.h"

#include <fontconfig/fontconfig.h>

#include <fstream>
#include <sstream>

#include "engine/data/Assets.h"

namespace engine {

constexpr char32_t anyLetter = U'a';

Fonts::Fonts() = default;

Fonts::~Fonts() {
    if (system) FcFontSetDestroy(system);
}

Font* Fonts::Default() {
    if (isOwnSought) return own.Get();
    isOwnSought = true;
    const std::string path = "fonts/mplus-1.otf";
    const bool isThere = World::Current().assets.Has(path);  // small tests bring no font of their own
    own = isThere ? Assets::Get<Font>(path) : nullptr;
    if (!own) own = FromSystem(anyLetter);
    return own.Get();
}

Font* Fonts::With(char32_t character) {
    auto [place, isNew] = known.try_emplace(character);
    if (!isNew) return place->second;
    Font* found = Default();
    if (!found || !found->Has(character)) found = FromSystem(character);
    return known[character] = found;
}

Font* Fonts::FromSystem(char32_t character) {
    for (const auto& [path, font] : loaded)
        if (font && font->Has(character)) return font.get();
    if (!system) FindSystemFonts();
    for (int i = 0; system && i < system->nfont; ++i) {
        FcPattern* one = system->fonts[i];
        FcCharSet* characters = nullptr;
        FcChar8* path = nullptr;
        int index = 0;
        if (FcPatternGetCharSet(one, FC_CHARSET, 0, &characters) != FcResultMatch ||
            !FcCharSetHasChar(characters, character) ||
            FcPatternGetString(one, FC_FILE, 0, &path) != FcResultMatch)
            continue;
        FcPatternGetInteger(one, FC_INDEX, 0, &index);
        // The index's upper half numbers variants of a font.
        Font* font = Load(reinterpret_cast<const char*>(path), index & 0xffff);
        if (font && font->Has(character)) return font;
    }
    return nullptr;
}

/// The plain ones first, and those that draw Chinese characters in the Japanese way.
void Fonts::FindSystemFonts() {
    FcConfig* config = FcInitLoadConfigAndFonts();
    if (!config) return;
    auto text = [](const char* value) { return reinterpret_cast<const FcChar8*>(value); };
    FcPattern* wanted = FcPatternCreate();
    FcPatternAddString(wanted, FC_FAMILY, text("sans-serif"));
    FcPatternAddString(wanted, FC_LANG, text("ja"));
    FcPatternAddBool(wanted, FC_OUTLINE, FcTrue);
    FcPatternAddBool(wanted, FC_COLOR, FcFalse);
    FcConfigSubstitute(config, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult result;
    system = FcFontSort(config, wanted, FcFalse, nullptr, &result);
    FcPatternDestroy(wanted);
    FcConfigDestroy(config);
}

Font* Fonts::Load(const std::string& path, int index) {
    auto [place, isNew] = loaded.try_emplace(path + ":" + std::to_string(index));
    if (isNew) {
        std::ifstream file(path, std::ios::binary);
        std::ostringstream bytes;
        bytes << file.rdbuf();
        place->second = Font::Read(path, std::move(bytes).str(), index);
    }
    return place->second.get();
}

}  // namespace engine
