#pragma once

#include "core/data/StoredDictionary.h"
#include "engine/drawing/Sprite.h"
#include "engine/objects/Component.h"

namespace engine {
class Locale;
}

namespace quib {

/// Gives the UiImage beside it another picture in some languages: something is written on it.
class LocalizedPicture : public Component {
protected:
    void OnEnabled() override;

private:
    void LocaleSelected(Locale*);

    StoredDictionary<std::string, Ref<Sprite>> sprites;  // by the language's code: {"ja": "hat-ja.svg"}

    BOOST_DESCRIBE_CLASS(LocalizedPicture, (Component), (), (), (sprites))
};

}  // namespace quib
