#pragma once

#include <vector>

#include "battle/hud/markers/UIOutScreenIcon.h"

namespace quib {

/// While the player plans, those of the OutScreenTargets that can't be seen have an icon at the edge: all of
/// the figure is beyond the free part of the screen, or some of it behind a display.
class UIOutScreenIconManager : public Component {
protected:
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    struct Icon {
        Ref<MovingElement> target;
        Ref<UIOutScreenIcon> icon;
    };
    static void AddAreas(const std::vector<Ref<Object>>& displays, std::vector<Rect>& areas);
    void RemoveIcons();
    void AddIcons();
    bool IsHidden(MovingElement& target) const;
    void Spread() const;

    Ref<Object> outOfScreenIconTemplate;
    std::vector<Ref<Object>> obscuredOutside;  // what lies beyond one of them can't be seen
    std::vector<Ref<Object>> obscuredInside;   // nor what lies below one of these, while it is there

    std::vector<Icon> icons;
    std::vector<Rect> areas;  // in this frame; first those beyond which nothing can be seen
    size_t outsideCount = 0;
    std::vector<Rect> covers, passing;

    BOOST_DESCRIBE_CLASS(UIOutScreenIconManager, (Component), (), (),
                         (outOfScreenIconTemplate, obscuredOutside, obscuredInside))
};

}  // namespace quib
