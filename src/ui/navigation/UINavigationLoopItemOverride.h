/*
 * Forwards move and select events to the navigation loop that lists this object, so the control
 * itself needs no knowledge of loops.
 */
#pragma once

#include "ui/navigation/UINavigationLoop.h"

namespace quib {

/// Makes the control beside it follow its navigation loop, whatever its class.
class UINavigationLoopItemOverride : public UiComponent,
                                     public UINavigationLoop::ILoopItem,
                                     public MoveHandler,
                                     public SelectHandler {
public:
    void SetIsPartOfLoop(UINavigationLoop* value) override { loop = value; }
    void OnMove(MoveEvent& event) override {
        if (loop) loop->OnMove(Owner(), event);
    }
    void OnSelect() override {
        // Lets the loop return to this control when the player comes back to its row.
        if (loop) loop->OnSelect(Owner());
    }

private:
    // Null until UpdateLoop hands over the loop; events are ignored before that.
    Ref<UINavigationLoop> loop;

    BOOST_DESCRIBE_CLASS(UINavigationLoopItemOverride, (UiComponent), (), (), ())
};

}  // namespace quib
