#pragma once

#include <glm/vec2.hpp>
#include <optional>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class CharacterScaler;
class Room;

/// Scales the player's character by its position in the room, to make it smaller at the back: one fixed
/// scale, or interpolated between two points, or with a third one also sideways.
class CharacterScalerManager : public Component {
public:
    /// A point and the scale there.
    struct ScalePoint {
        glm::vec2 place;
        float scale;
    };

    /// Interpolates between the two and clamps beyond them. Null if they are in the same place.
    static std::optional<float> ScaleAt(glm::vec2 place, ScalePoint first, ScalePoint second);
    /// The same, multiplied by the third scale towards that point's side, and divided by it towards the
    /// other.
    static std::optional<float> ScaleAt(glm::vec2 place, ScalePoint first, ScalePoint second,
                                        ScalePoint beside);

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
    bool hasWarned = false;  // that the first two scalers are in the same place

    BOOST_DESCRIBE_CLASS(CharacterScalerManager, (Component), (), (),
                         (characterScaler1, characterScaler2, characterScalerP))
};

}  // namespace quib
