#pragma once

#include <optional>

#include "app/playground/Island.h"
#include "engine/animation/SpriteClip.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/input/ActionReference.h"
#include "engine/input/Fingers.h"
#include "engine/input/InputAction.h"
#include "engine/routines/Routine.h"
#include "presentation/animation/SpriteAnimationPlayer.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// Walks around the island, to where the player taps or in the direction of the stick. Leaps at the press of
/// a button.
class Wanderer : public Component {
public:
    /// His animations for one side.
    struct Clips {
        Ref<SpriteClip> idle, walk, leap;

        BOOST_DESCRIBE_CLASS(Clips, (), (idle, walk, leap), (), ())
    };

    // Called by the scene's buttons.
    void Leap();
    void Cheer();
    void SetSpeed(float value) { speed = value; }

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void Tapped(const Finger& finger);
    void LeapPressed(const ActionEvent&) { Leap(); }
    glm::vec2 Direction() const;
    void Walk(glm::vec2 direction);
    void Face(glm::vec2 direction);
    const Clips& Seen() const { return isBehind ? back : front; }
    Routine LeapAndLand();
    Routine TakeSteps();
    void Step();

    Ref<Island> island;
    ActionReference move, leap;
    Clips front, back;
    Ref<SpriteClip> cheer;
    Ref<ParticleSystem> dust;
    Ref<SoundDef> stepSound, leapSound, cheerSound;
    Ref<Object> mark;    // shows where he is going
    float speed = 2.5f;  // in tiles per second

    Ref<SpriteAnimationPlayer> player;
    glm::vec2 place{0};  // in floor coordinates
    std::optional<glm::vec2> target;
    bool isBehind = false;  // shows his back
    RoutineHandle leaping, steps;

    BOOST_DESCRIBE_CLASS(Wanderer, (Component), (), (),
                         (island, move, leap, front, back, cheer, dust, stepSound, leapSound, cheerSound,
                          mark, speed))
};

}  // namespace quib
