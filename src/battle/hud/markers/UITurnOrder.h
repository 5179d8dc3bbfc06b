#pragma once

#include "battle/hud/markers/UIAboveHeadElement.h"
#include "engine/text/TextRenderer.h"

namespace quib {

class PlayerElement;

/// Shows who strikes first when both heroes attack the same monster separately. The second one may find it
/// pushed away. The number is on the hero's ghost if he will have moved.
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
