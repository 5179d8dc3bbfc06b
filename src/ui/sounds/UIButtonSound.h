#pragma once

#include "ui/buttons/UIButtonBase.h"

namespace quib {

class SoundDef;

/// Plays a sound and a rumble when a button is selected or clicked.
class UIButtonSound : public UIButtonBase, public SelectHandler {
public:
    void OnSelect() override;
    /// Also called when the button's key is used.
    void OnClick() override;

private:
    Ref<SoundDef> click, select;
    bool rumbleSelect = true;
    bool rumbleClick = true;

    BOOST_DESCRIBE_CLASS(UIButtonSound, (UIButtonBase), (), (), (click, select, rumbleSelect, rumbleClick))
};

}  // namespace quib
