#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/ui/UiImage.h"

namespace quib {

/// The power for the special attack: a row of pictures that light up one after the other. Those which the
/// heroes will fetch on their way are half lit.
class UISpecialAttack : public Component {
protected:
    void OnEnabled() override { OnFrame(); }
    void OnFrame() override;

private:
    std::vector<Ref<UiImage>> slots;
    Ref<Sprite> dark, provisional, charged;

    BOOST_DESCRIBE_CLASS(UISpecialAttack, (Component), (), (), (slots, dark, provisional, charged))
};

}  // namespace quib
