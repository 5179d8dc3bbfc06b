#include "spare/ui/RemindLocalizer.h"

#include "engine/data/Describe.h"
#include "engine/locales/Locales.h"
#include "engine/objects/Object.h"
#include "spare/ui/ObjectLocalizer.h"

namespace quib {

REGISTER_COMPONENT(RemindLocalizer)

static Locale* Selected() {
    return World::Current().Part<Locales>().Selected();
}

void RemindLocalizer::OnCreated() {
    localizer = Get<ObjectLocalizer>();
}

void RemindLocalizer::OnEnabled() {
    if (localizer && lastLocale && lastLocale != Selected()) localizer->ApplyLocaleVariant(Selected());
}

void RemindLocalizer::OnDisabled() {
    lastLocale = Selected();
}

}  // namespace quib
