#include "spare/ui/ObjectLocalizer.h"

#include "engine/data/Record.h"
#include "engine/fields/ComponentClass.h"
#include "engine/locales/Locales.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(ObjectLocalizer)

void ObjectLocalizer::OnCreated() {
    ApplyLocaleVariant(World::Current().Part<Locales>().Selected());
}

void ObjectLocalizer::OnEnabled() {
    WhileEnabled(World::Current().Part<Locales>().OnSelected, &ObjectLocalizer::ApplyLocaleVariant);
}

void ObjectLocalizer::ApplyLocaleVariant(Locale* locale) {
    for (const Variant& variant : variants)
        for (Component* component : Owner().Components())
            if (variant.locale == locale && component->Class().name == variant.component)
                ReadRecord({component, component->Class()}, variant.values.text, variant.values.place,
                           UnknownFields::Reported);
}

}  // namespace quib
