#pragma once

#include <boost/describe/enum.hpp>
#include <string>
#include <string_view>

#include "core/Engine.h"

/// The languages of operating systems by number, with the codes used by other services. The game itself uses
/// language codes; see Locales.
namespace quib {

enum class SystemLanguage {
    Afrikaans,
    Arabic,
    Basque,
    Belarusian,
    Bulgarian,
    Catalan,
    Chinese,
    Czech,
    Danish,
    Dutch,
    English,
    Estonian,
    Faroese,
    Finnish,
    French,
    German,
    Greek,
    Hebrew,
    Hungarian,
    Icelandic,
    Indonesian,
    Italian,
    Japanese,
    Korean,
    Latvian,
    Lithuanian,
    Norwegian,
    Polish,
    Portuguese,
    Romanian,
    Russian,
    SerboCroatian,
    Slovak,
    Slovenian,
    Spanish,
    Swedish,
    Thai,
    Turkish,
    Ukrainian,
    Vietnamese,
    ChineseSimplified,
    ChineseTraditional,
    Unknown
};
BOOST_DESCRIBE_ENUM(SystemLanguage, Afrikaans, Arabic, Basque, Belarusian, Bulgarian, Catalan, Chinese, Czech,
                    Danish, Dutch, English, Estonian, Faroese, Finnish, French, German, Greek, Hebrew,
                    Hungarian, Icelandic, Indonesian, Italian, Japanese, Korean, Latvian, Lithuanian,
                    Norwegian, Polish, Portuguese, Romanian, Russian, SerboCroatian, Slovak, Slovenian,
                    Spanish, Swedish, Thai, Turkish, Ukrainian, Vietnamese, ChineseSimplified,
                    ChineseTraditional, Unknown)

/// Such as "zh-Hans". For invalid numbers, logs an error and returns "und".
std::string SystemLanguageToBCP47(SystemLanguage language);
/// Unknown if no language has this code. Ignores regions, so "en-GB" is English.
SystemLanguage SystemLanguageFromCode(std::string_view code);

namespace LanguageHelper {
/// Two capital letters, as used by older services; some differ from the codes above. Defaults to English.
std::string Get2LetterISOCode(SystemLanguage language);
std::string Get2LetterISOCodeFromSystemLanguage();
}  // namespace LanguageHelper

}  // namespace quib
