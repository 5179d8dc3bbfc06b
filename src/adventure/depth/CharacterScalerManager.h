#pragma once

#include <glm/vec2.hpp>
#include <optional>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class CharacterScaler;
class Room;

/// Makes the player's character smaller towards the back of a room: by one size, or from one point to
/// another, and with a third one also to the side.
class CharacterScalerManager : public Component {
public:
    /// A point and the size there.
    struct Mark {
        glm::vec2 place;
        float scale;
    };

    /// Between two of them, and no further. None if they lie on each other.
    static std::optional<float> ScaleAt(glm::vec2 place, Mark first, Mark second);
    /// The same, times that of the third one where that is; on the other side by as much the other way.
    static std::optional<float> ScaleAt(glm::vec2 place, Mark first, Mark second, Mark beside);

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void RoomChanged(Room* room);
    void SetScale(float scale) const;

    Ref<CharacterScaler> characterScaler1;
    Ref<CharacterScaler> characterScaler2;
    Ref<CharacterScaler> characterScalerP;

    Ref<Object> playingCharacter;

    BOOST_DESCRIBE_CLASS(CharacterScalerManager, (Component), (), (),
                         (characterScaler1, characterScaler2, characterScalerP))
};

}  // namespace quib
