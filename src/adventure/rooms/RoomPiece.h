#pragma once

#include <glm/vec2.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "game/save/GameProgression.h"

namespace engine {
class Sprite;
class SpriteClip;
class SpriteRenderer;
}  // namespace engine

namespace quib {

class GameSave;

/// A thing in a room with several looks: a lamp on or off, a door open or closed, day or night outside the
/// window. It can also breathe, and follow passers-by with its eyes. Attach it beside its renderer.
class RoomPiece : public Component {
public:
    struct State {
        std::string name;
        Ref<Sprite> picture;
        // Its animations; each may be null.
        Ref<SpriteClip> idle;
        Ref<SpriteClip> used;
        Ref<SpriteClip> look;  // its eyes, from far left to far right

        BOOST_DESCRIBE_CLASS(State, (), (name, picture, idle, used, look), (), ())
    };

    /// The state it takes once the requirements are met.
    struct Progress {
        std::string state;
        Requirements requirements;

        BOOST_DESCRIBE_CLASS(Progress, (), (state, requirements), (), ())
    };

    /// Returns false and changes nothing if there is no such state.
    bool SetState(std::string_view name);
    const std::string& CurrentState() const;
    /// Switches to day for good: to the state "day", or to the daytime version of each state, such as
    /// "open-day".
    void ShowDay();

    /// Responds to being used with a movement.
    void PlayUsedAnimation();

    std::vector<State> states;         // starts with the first
    std::vector<Progress> progresses;  // the last one whose requirements are met is used
    /// The position of its object in the shared drawing that all its pictures were cut from; y points down.
    /// If unset, the pictures are placed by their own pivots.
    std::optional<glm::vec2> foot;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

private:
    const State* FindState(std::string_view name) const;
    void SaveLoaded(GameSave&) { ShowProgress(); }
    void ShowProgress();
    void Show(SpriteRenderer& renderer, const Ref<Sprite>& picture) const;
    void Breathe();
    std::optional<float> FindPasserby() const;

    size_t current = 0;  // index of the state
    bool isDay = false;
    bool isLooking = false;  // at a passer-by

    BOOST_DESCRIBE_CLASS(RoomPiece, (Component), (states, progresses, foot), (), ())
};

}  // namespace quib
