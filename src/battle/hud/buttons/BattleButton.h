#pragma once

#include <optional>
#include <string>

#include "ui/buttons/UIButtonBase.h"

namespace quib {

/// A battle button that can only be used at times. While it can't, it is paler, or gone, and says why when it
/// is pressed.
class BattleButton : public UIButtonBase, public PointerDownHandler {
public:
    void OnPointerDown(const PointerEvent&) override { RefuseIfUnavailable(); }
    /// Also called for its key.
    void RefuseIfUnavailable();

protected:
    void OnEnabled() override;
    void OnFrame() override { Update(); }
    virtual bool CanBeUsed() const = 0;
    virtual bool LooksUsable() const { return CanBeUsed(); }
    /// Why it can't be used: a key in the table "Interface", or empty.
    virtual std::string UnavailableReason() const { return {}; }
    void Refuse(const std::string& reason);
    /// Called in every frame.
    virtual void UpdateIcon() {}

private:
    void Update();

    float unusableAlpha = 0.5f;  // of the CanvasGroup on its object
    std::optional<bool> looksUsable;

    BOOST_DESCRIBE_CLASS(BattleButton, (UIButtonBase), (), (), (unusableAlpha))
};

}  // namespace quib
