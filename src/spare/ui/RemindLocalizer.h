#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class Locale;
}

namespace quib {

class ObjectLocalizer;

/// Makes the ObjectLocalizer beside it catch up if the language has changed while the object was inactive.
class RemindLocalizer : public Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<ObjectLocalizer> localizer;
    Ref<Locale> lastLocale;  // when it was last disabled

    BOOST_DESCRIBE_CLASS(RemindLocalizer, (Component), (), (), ())
};

}  // namespace quib
