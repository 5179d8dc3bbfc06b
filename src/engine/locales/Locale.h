#pragma once

#include "engine/data/Asset.h"

namespace engine {

/// A language that the game speaks: a file {"class": "Locale", "code": "ja", "name": "日本語"}.
class Locale : public Asset {
public:
    /// For example "en" or "zh-Hans".
    const std::string& Code() const { return code; }
    /// What its speakers call it.
    const std::string& Name() const { return name; }

private:
    std::string code;
    std::string name;

    BOOST_DESCRIBE_CLASS(Locale, (Asset), (), (), (code, name))
};

}  // namespace engine
