#pragma once

#include <boost/describe/enum.hpp>
#include <string>
#include <string_view>

#include "core/Engine.h"

/// The languages that systems are set to, by number, and what others call them. The game itself speaks of
/// languages by their codes; see Locales.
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

/// "zh-Hans". For a number that is none of them "und", and an error.
std::string SystemLanguageToBCP47(SystemLanguage language);
/// Unknown if no language has this code. "en-GB" is English, too.
SystemLanguage SystemLanguageFromCode(std::string_view code);

namespace LanguageHelper {
/// Two capitals, as older services want them: some differ from the codes above. English for what they don't
/// know.
std::string Get2LetterISOCode(SystemLanguage language);
std::string Get2LetterISOCodeFromSystemLanguage();
}  // namespace LanguageHelper

}  // namespace quib
