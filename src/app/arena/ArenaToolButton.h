#pragma once

#include "app/arena/ArenaHand.h"
#include "ui/buttons/UIButtonBase.h"

namespace quib {

/// Takes a tool, and shows while that is the one in hand.
class ArenaToolButton : public UIButtonBase {
protected:
    void OnEnabled() override;
    void OnClick() override { hand->Take(tool); }

private:
    void ToolChanged() { sign->SetActive(hand->CurrentTool() == tool); }

    Ref<ArenaHand> hand;
    ArenaHand::Tool tool = ArenaHand::Tool::Strike;
    Ref<Object> sign;

    BOOST_DESCRIBE_CLASS(ArenaToolButton, (UIButtonBase), (), (), (hand, tool, sign))
};

}  // namespace quib
