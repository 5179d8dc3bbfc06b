/*
 * A selectable control that receives its loop from UpdateLoop, asks it where moves lead and
 * reports each selection to it, so the loop remembers its place.
 */
#pragma once

#include "engine/ui/Selectable.h"
#include "ui/navigation/UINavigationLoop.h"

namespace quib {

/// A control that follows its navigation loop.
class UINavigationLoopSelectable : public Selectable, public UINavigationLoop::ILoopItem {
public:
    void OnMove(MoveEvent& event) override;
    void OnSelect() override;
    void SetIsPartOfLoop(UINavigationLoop* value) override { loop = value; }

private:
    Ref<UINavigationLoop> loop;

    BOOST_DESCRIBE_CLASS(UINavigationLoopSelectable, (Selectable), (), (), ())
};

}  // namespace quib
