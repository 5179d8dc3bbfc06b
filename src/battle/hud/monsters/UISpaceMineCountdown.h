#pragma once

#include "core/Engine.h"
#include "engine/ui/UiEvents.h"
#include "engine/ui/UiText.h"

namespace quib {

class SpaceMineElement;

/// How many turns are left until the mine goes off. A touch shows where the mine is.
class UISpaceMineCountdown : public UiComponent, public PointerClickHandler {
public:
    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void MineChanged(SpaceMineElement&) { Update(); }
    void Update();

    Ref<Object> container;
    Ref<Object> face;  // rattles while the mine charges
    Ref<UiText> countdown;
    Ref<Object> activateWhenCharging;
    Color color, chargingColor;  // of the number
    float rattle = 7;            // degrees to both sides
    float yAlone = 0, yBelowBoss = 0;

    BOOST_DESCRIBE_CLASS(UISpaceMineCountdown, (UiComponent), (), (),
                         (container, face, countdown, activateWhenCharging, color, chargingColor, rattle,
                          yAlone, yBelowBoss))
};

}  // namespace quib
