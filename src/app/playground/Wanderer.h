#pragma once

#include <optional>

#include "app/playground/Island.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/input/ActionReference.h"
#include "engine/input/Fingers.h"
#include "engine/input/InputAction.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// Walks on the island: to where the player taps, or as he moves the stick. Leaps when he presses.
class Wanderer : public engine::Component {
public:
    void Leap();
    void Cheer();
    void SetSpeed(float value) { speed = value; }

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Tapped(const engine::Finger& finger);
    void LeapPressed(const engine::ActionEvent&) { Leap(); }
    glm::vec2 Direction() const;
    void Walk(glm::vec2 direction);
    void Face(glm::vec2 direction);
    void Show(const std::string& name, bool loops);
    void TakeSteps();

    std::string figure;  // "figures/quib"
    engine::Ref<Island> island;
    engine::ActionReference move, leap;
    engine::Ref<engine::ParticleSystem> dust;
    engine::Ref<SoundDef> stepSound, leapSound, cheerSound;
    engine::Ref<engine::Object> mark;  // where he is going
    float speed = 2.5f;                // tiles a second

    glm::vec2 place{0};  // on the floor
    std::optional<glm::vec2> target;
    engine::Ref<engine::ClipState> clip;
    std::string shown;
    bool isBehind = false;
    int lastFrame = 0;

    BOOST_DESCRIBE_CLASS(Wanderer, (Component), (), (),
                         (figure, island, move, leap, dust, stepSound, leapSound, cheerSound, mark, speed))
};

}  // namespace quib
