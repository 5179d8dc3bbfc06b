#pragma once

#include "battle/hud/markers/UIAboveHeadElement.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {

/// Shown above a lamp that the heroes' plan will put on or out.
class UILampSwitch : public UIAboveHeadElement {
protected:
    void OnFrame() override;

private:
    Ref<SpriteRenderer> picture;
    Ref<Sprite> goesOn, goesOut;

    BOOST_DESCRIBE_CLASS(UILampSwitch, (UIAboveHeadElement), (), (), (picture, goesOn, goesOut))
};

}  // namespace quib
