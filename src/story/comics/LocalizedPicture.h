#pragma once

#include "core/Engine.h"
#include "engine/drawing/Sprite.h"
#include "engine/fields/StoredDictionary.h"
#include "engine/objects/Component.h"

namespace engine {
class Locale;
}

namespace quib {

/// Replaces the picture of the UiImage beside it in some languages, for pictures with writing on them.
class LocalizedPicture : public Component {
protected:
    void OnEnabled() override;

private:
    void LocaleSelected(Locale*);

    StoredDictionary<std::string, Ref<Sprite>> sprites;  // keyed by language code: {"ja": "hat-ja.svg"}

    BOOST_DESCRIBE_CLASS(LocalizedPicture, (Component), (), (), (sprites))
};

}  // namespace quib
