#pragma once

#include <string_view>
#include <vector>

#include "battle/hud/heroes/UIHitpointsDisplay.h"
#include "engine/ui/LocalizedText.h"

namespace quib {

class CellElement;

/// The boss's hitpoints: a mouth that opens when he comes and shuts when he is beaten. The tongue is as long
/// as the hitpoints he has left, and stitches on it mark where his next stages begin.
class UIBossHitpoints : public UIHitpointsDisplay {
protected:
    void OnFrame() override;

private:
    std::string_view Face();
    void ShowStages(const CellElement& boss);

    Ref<Object> barGroup;
    Ref<UiImage> head;
    Ref<LocalizedText> name;
    std::vector<Ref<UICanvasBar>> stitches;  // where his next stages begin
    float angryBelow = 0.34f;                // of his hitpoints

    Ref<CellElement> shownBoss;
    std::string_view shownFace;
    int shownStage = -2;
    int lastHitpoints = 0;
    double hurtUntil = 0;

    BOOST_DESCRIBE_CLASS(UIBossHitpoints, (UIHitpointsDisplay), (), (),
                         (barGroup, head, name, stitches, angryBelow))
};

}  // namespace quib
