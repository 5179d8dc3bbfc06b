#pragma once

#include "app/arena/ArenaHand.h"
#include "ui/buttons/UIButtonBase.h"

namespace quib {

/// Takes a tool of the hand above it, and shows while that is the one in hand.
class ArenaToolButton : public UIButtonBase {
protected:
    void OnEnabled() override;
    void OnClick() override { hand->Take(tool); }

private:
    void ToolChanged() { sign->SetActive(hand->CurrentTool() == tool); }

    ArenaHand::Tool tool = ArenaHand::Tool::Strike;
    Ref<Object> sign;

    Ref<ArenaHand> hand;

    BOOST_DESCRIBE_CLASS(ArenaToolButton, (UIButtonBase), (), (), (tool, sign))
};

}  // namespace quib
