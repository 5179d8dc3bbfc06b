#pragma once

#include <glm/vec2.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class Sprite;
class SpriteRenderer;
}  // namespace engine

namespace quib {

/// A thing in the picture of a room that can look different: a lamp is on or off, a door open or closed, and
/// outside it is day or night. Stands beside the renderer that shows it.
class RoomPiece : public Component {
public:
    struct State {
        std::string name;
        Ref<Sprite> picture;

        BOOST_DESCRIBE_CLASS(State, (), (name, picture), (), ())
    };

    /// False if it has no such one; then it stays as it is.
    bool SetState(std::string_view name);
    const std::string& CurrentState() const { return current; }

    std::vector<State> states;  // the first one is how it begins
    /// Where its object stands in the drawing of which all its pictures are parts; y goes down. None: they
    /// lie around its place as their own pivots say.
    std::optional<glm::vec2> foot;

protected:
    void OnCreated() override;

private:
    void Show(SpriteRenderer& renderer, const Ref<Sprite>& picture) const;

    std::string current;

    BOOST_DESCRIBE_CLASS(RoomPiece, (Component), (states, foot), (), ())
};

}  // namespace quib
