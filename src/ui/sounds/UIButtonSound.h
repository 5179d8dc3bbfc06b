#pragma once

#include "ui/buttons/UIButtonBase.h"

namespace quib {

class SoundDef;

/// Lets a button be heard and felt when it is selected and when it is clicked.
class UIButtonSound : public UIButtonBase, public SelectHandler {
public:
    void OnSelect() override;
    /// Also called when a key does the same.
    void OnClick() override;

private:
    Ref<SoundDef> click, select;
    bool rumbleSelect = true;
    bool rumbleClick = true;

    BOOST_DESCRIBE_CLASS(UIButtonSound, (UIButtonBase), (), (), (click, select, rumbleSelect, rumbleClick))
};

}  // namespace quib
