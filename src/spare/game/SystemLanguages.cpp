/*
 * Translates between language numbers and two sets of text codes. Both tables are indexed by the
 * value of the enum, so their entries must stay in the order of its declaration. For the system's
 * own language, the path goes from a code to the enum and from there to a capital-letter code.
 */
#include "spare/game/SystemLanguages.h"

#include <algorithm>

#include "engine/locales/Locales.h"
#include "engine/log/Log.h"

namespace quib {

static constexpr std::string_view codes[] = {
    "af", "ar", "eu", "be", "bg", "ca", "zh", "cs", "da", "nl", "en",      "et",      "fo", "fi", "fr",
    "de", "el", "he", "hu", "is", "id", "it", "ja", "ko", "lv", "lt",      "no",      "pl", "pt", "ro",
    "ru", "hr", "sk", "sl", "es", "sv", "th", "tr", "uk", "vi", "zh-Hans", "zh-Hant", "und"};
// Shorter than the table above: the last three values of the enum have no entry here and get the
// default.
static constexpr std::string_view olderCodes[] = {"AF", "AR", "EU", "BY", "BG", "CA", "ZH", "CS", "DA", "NL",
                                                  "EN", "ET", "FO", "FI", "FR", "DE", "EL", "IW", "HU", "IS",
                                                  "IN", "IT", "JA", "KO", "LV", "LT", "NO", "PL", "PT", "RO",
                                                  "RU", "SH", "SK", "SL", "ES", "SV", "TH", "TR", "UK", "VI"};

std::string SystemLanguageToBCP47(SystemLanguage language) {
    // A negative value turns into a huge unsigned number, so a single comparison rejects both
    // ends.
    const auto number = size_t(language);
    if (Check(number < std::size(codes),
              "SystemLanguageSource: No language code defined for SystemLanguage value '{0}'", int(language)))
        return std::string(codes[number]);
    return "und";
}

SystemLanguage SystemLanguageFromCode(std::string_view code) {
    auto found = std::ranges::find(codes, code);
    // The whole code has to be tried first, or "zh-Hans" would be cut to "zh" and count as plain
    // Chinese. Without a separator, the whole text is searched for again and isn't found.
    if (found == std::end(codes)) found = std::ranges::find(codes, code.substr(0, code.find_first_of("-_")));
    return found == std::end(codes) ? SystemLanguage::Unknown : SystemLanguage(found - std::begin(codes));
}

std::string LanguageHelper::Get2LetterISOCode(SystemLanguage language) {
    const auto number = size_t(language);
    return std::string(number < std::size(olderCodes) ? olderCodes[number] : "EN");
}

std::string LanguageHelper::Get2LetterISOCodeFromSystemLanguage() {
    return Get2LetterISOCode(SystemLanguageFromCode(Locales::SystemLanguage()));
}

}  // namespace quib
