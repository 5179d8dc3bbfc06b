#pragma once

#include <optional>
#include <string>

#include "ui/buttons/UIButtonBase.h"

namespace quib {

/// A button that can be used only now and then in a battle. While it can't, it is paler, or gone, and says
/// why if it is pressed.
class BattleButton : public UIButtonBase, public PointerDownHandler {
public:
    void OnPointerDown(const PointerEvent&) override { RefuseIfUseless(); }
    /// For its key as well.
    void RefuseIfUseless();

protected:
    void OnEnabled() override;
    void OnFrame() override { Update(); }
    virtual bool CanBeUsed() const = 0;
    virtual bool LooksUsable() const { return CanBeUsed(); }
    /// Why it can't be used: a text in the table "Interface", or none.
    virtual std::string WhyNot() const { return {}; }
    void Refuse(const std::string& reason);
    /// What it looks like follows the battle, too.
    virtual void UpdateIcon() {}

private:
    void Update();

    float unusableAlpha = 0.5f;  // of the CanvasGroup beside it
    std::optional<bool> looksUsable;

    BOOST_DESCRIBE_CLASS(BattleButton, (UIButtonBase), (), (), (unusableAlpha))
};

}  // namespace quib
