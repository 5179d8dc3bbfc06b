#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/ui/UiComponent.h"

namespace quib {

class HitpointsContainer;
struct HitpointsEventArgs;
enum class Phase;

/// Colours the image on its object by the hitpoints that a group has left, so nobody overlooks how near the
/// end is.
class UINearDeathExperience : public UiComponent {
public:
    struct Keyframe {
        float life = 0;  // a share of the hitpoints
        Color color;

        BOOST_DESCRIBE_CLASS(Keyframe, (), (life, color), (), ())
    };
    /// Interpolates between the keyframes. Beyond them, the colour fades to clear at 0 and at 1.
    static Color ColorAt(float life, const std::vector<Keyframe>& keyframes);

protected:
    void OnEnabled() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void FindContainer();
    void HitpointsChanged(const HitpointsEventArgs& args);
    void Update(float seconds);

    std::string groupName = "Player";
    std::vector<Keyframe> keyframes;
    float animationTime = 0.5f;

    Ref<HitpointsContainer> container;

    BOOST_DESCRIBE_CLASS(UINearDeathExperience, (UiComponent), (), (), (groupName, keyframes, animationTime))
};

}  // namespace quib
