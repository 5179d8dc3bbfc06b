#pragma once

#include "battle/hud/markers/UIAboveHeadElement.h"
#include "engine/text/TextRenderer.h"

namespace quib {

class PlayerElement;

/// Both heroes will strike the same one, each by himself: who does so first. The other one may find him
/// pushed away.
class UITurnOrder : public UIAboveHeadElement {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    Ref<PlayerElement> hero;
    Ref<TextRenderer> number;

    BOOST_DESCRIBE_CLASS(UITurnOrder, (UIAboveHeadElement), (), (), (number))
};

}  // namespace quib
