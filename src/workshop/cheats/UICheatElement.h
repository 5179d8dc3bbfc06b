#pragma once

#include "engine/objects/Object.h"
#include "engine/ui/LayoutItem.h"
#include "workshop/cheats/CheatMenuManager.h"

namespace quib {

class QuibButton;

/// An entry of the cheat menu. Its control is in a container below it, shown only if the entry is usable.
/// Hidden entries leave no gap.
class UICheatElement : public Component, public LayoutIgnorer {
public:
    bool IgnoresLayout() const override { return ignoreLayout; }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    virtual bool ShouldBeVisible();
    /// Called when its button is pressed, if it has one.
    virtual void OnClick() {}

    Ref<Object> elementContainer;  // by default the first child

private:
    CheatMenuManager::CheatMenuType elementType = CheatMenuManager::CheatMenuType::OptionDependent;
    bool ignoreLayout = false;
    Ref<QuibButton> button;

    BOOST_DESCRIBE_CLASS(UICheatElement, (Component), (), (elementContainer), (elementType))
};

}  // namespace quib
