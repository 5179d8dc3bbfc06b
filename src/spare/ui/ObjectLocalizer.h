#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/fields/RawJson.h"
#include "engine/locales/Locale.h"
#include "engine/objects/Component.h"

namespace quib {

/// Gives the components beside it other values in some languages, such as smaller letters for long words:
///
///     {"class": "ObjectLocalizer", "variants": [
///         {"locale": "texts/en.json", "component": "UiText", "values": {"style": {"size": 40}}},
///         {"locale": "texts/de.json", "component": "UiText", "values": {"style": {"size": 32}}}]}
///
/// Follows changes of the language while it is active. Add a RemindLocalizer for the rest of the time.
class ObjectLocalizer : public Component {
public:
    void ApplyLocaleVariant(Locale* locale);

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    struct Variant {
        Ref<Locale> locale;
        std::string component;
        RawJson values;

        BOOST_DESCRIBE_CLASS(Variant, (), (locale, component, values), (), ())
    };
    std::vector<Variant> variants;

    BOOST_DESCRIBE_CLASS(ObjectLocalizer, (Component), (), (), (variants))
};

}  // namespace quib
