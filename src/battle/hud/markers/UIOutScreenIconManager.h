#pragma once

#include <vector>

#include "battle/hud/markers/UIOutScreenIcon.h"

namespace quib {

/// While the player plans, each of the OutScreenTargets that can't be seen has an icon at the edge: if its
/// whole figure is outside the free part of the screen, or some of it is behind a display.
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
    std::vector<Ref<Object>> obscuredOutside;  // whatever is outside one of these can't be seen
    std::vector<Ref<Object>> obscuredInside;   // nor whatever is below one of these, while it is active

    std::vector<Icon> icons;
    std::vector<Rect> areas;  // in this frame; those of `obscuredOutside` first
    size_t outsideCount = 0;
    std::vector<Rect> covers, passing;

    BOOST_DESCRIBE_CLASS(UIOutScreenIconManager, (Component), (), (),
                         (outOfScreenIconTemplate, obscuredOutside, obscuredInside))
};

}  // namespace quib
