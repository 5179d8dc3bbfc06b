#pragma once

#include "core/Engine.h"
#include "engine/drawing/Sprite.h"
#include "engine/locales/Locale.h"
#include "engine/objects/Component.h"

namespace quib {

/// Shows the picture for the current language, or the English one if there is none.
class BasicLocalizedSprite : public Component {
protected:
    void OnEnabled() override;

private:
    void Show(Locale* locale);

    Ref<Sprite> en, fr, ja, es, zh;

    BOOST_DESCRIBE_CLASS(BasicLocalizedSprite, (Component), (), (), (en, fr, ja, es, zh))
};

}  // namespace quib
