#pragma once

#include <string>

#include "engine/ui/UiComponent.h"

namespace engine {

class Locale;

/// Gives the UiText beside it a text in the player's language, and follows when that changes:
///
///     {"class": "UiText"}, {"class": "LocalizedText", "table": "Menus", "key": "play"}
class LocalizedText : public UiComponent {
public:
    void SetKey(std::string value);
    void Update();

protected:
    void OnEnabled() override;

private:
    void LocaleSelected(Locale*) { Update(); }

    std::string table;
    std::string key;

    BOOST_DESCRIBE_CLASS(LocalizedText, (UiComponent), (), (), (table, key))
};

}  // namespace engine
