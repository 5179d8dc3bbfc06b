#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/animation/SpriteClip.h"
#include "engine/events/Multicast.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

/// The guests who have cocoa while the game is paused. Each seat has a UiImage with a SpriteAnimationPlayer.
/// Asks for the guests through an event, which other code answers:
///
///     WhileEnabled(World::Current().Part<UIGuests::Invitation>().OnSent, &Tavern::Invite);
///
///     void Tavern::Invite(UIGuests::Guests& guests) { guests.push_back(landlord->idle); }
class UIGuests : public Component {
public:
    using Guests = std::vector<Ref<SpriteClip>>;  // the animation of each
    struct Invitation : WorldPart {
        Multicast<Guests&> OnSent;
    };

protected:
    void OnEnabled() override;

private:
    std::vector<Ref<Object>> seats;
    Ref<SpriteClip> host;  // if there are no other guests

    BOOST_DESCRIBE_CLASS(UIGuests, (Component), (), (), (seats, host))
};

}  // namespace quib
