#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/animation/SpriteClip.h"
#include "engine/objects/Component.h"

namespace quib {

class SpriteAnimationPlayer;

/// A figure that shows what it can do. It needs a SpriteRenderer beside it.
class Fighter : public Component {
public:
    /// "figures/quib"
    void Become(const std::string& value);
    /// Along a row of the field, to the upper or lower right or left.
    void Face(bool up, bool right);

    void Play(const std::string& clip);
    /// In seconds.
    float LengthOf(const std::string& clip) const;

protected:
    void OnCreated() override;

private:
    SpriteClip* Find(const std::string& clip) const;
    void StayDown(const SpriteClip*, bool completed);
    Routine GetUp();

    std::string figure;
    bool isBehind = false;
    Ref<SpriteAnimationPlayer> player;

    BOOST_DESCRIBE_CLASS(Fighter, (Component), (), (), ())
};

}  // namespace quib
