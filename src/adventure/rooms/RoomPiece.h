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

/// A thing in the picture of a room that can look different: a lamp is on or off, a door open or closed, and
/// outside it is day or night. It may also breathe, and follow with its eyes whoever passes by. Stands beside
/// the renderer that shows it.
class RoomPiece : public Component {
public:
    struct State {
        std::string name;
        Ref<Sprite> picture;
        // What moves in it; each may be none.
        Ref<SpriteClip> idle;
        Ref<SpriteClip> used;
        Ref<SpriteClip> look;  // its eyes, from the far left to the far right

        BOOST_DESCRIBE_CLASS(State, (), (name, picture, idle, used, look), (), ())
    };

    /// What it looks like once the player has come so far.
    struct Progress {
        std::string state;
        Requirements requirements;

        BOOST_DESCRIBE_CLASS(Progress, (), (state, requirements), (), ())
    };

    /// False if it has no such one; then it stays as it is.
    bool SetState(std::string_view name);
    const std::string& CurrentState() const;
    /// From now on. It may have a state "day" for that, or one for each other: "open-day".
    void ShowDay();

    /// Moves, in answer to being used.
    void Answer();

    std::vector<State> states;         // the first one is how it begins
    std::vector<Progress> progresses;  // the last one that is met counts
    /// Where its object stands in the drawing of which all its pictures are parts; y goes down. None: they
    /// lie around its place as their own pivots say.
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
    std::optional<float> WhereSomebodyPasses() const;

    size_t current = 0;  // of the states
    bool isDay = false;
    bool isLooking = false;  // at somebody

    BOOST_DESCRIBE_CLASS(RoomPiece, (Component), (states, progresses, foot), (), ())
};

}  // namespace quib
