#pragma once

#include "ui/buttons/UIButtonBase.h"

namespace quib {

/// A button that can be used only now and then in a battle. While it can't, it is paler, or gone.
class BattleButton : public UIButtonBase {
protected:
    void OnEnabled() override;
    void OnFrame() override { Update(); }
    virtual bool CanBeUsed() const = 0;
    virtual bool LooksUsable() const { return CanBeUsed(); }
    /// What it looks like follows the battle, too.
    virtual void UpdateIcon() {}

private:
    void Update();

    float unusableAlpha = 0.5f;  // of the CanvasGroup beside it

    BOOST_DESCRIBE_CLASS(BattleButton, (UIButtonBase), (), (), (unusableAlpha))
};

}  // namespace quib
