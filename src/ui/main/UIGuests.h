#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/animation/SpriteClip.h"
#include "engine/events/Multicast.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

/// The guests who have cocoa while the game is paused, each on a seat: a UiImage with a
/// SpriteAnimationPlayer. It asks who is there, and code that knows answers:
///
///     WhileEnabled(World::Current().Part<UIGuests::Invitation>().OnSent, &Tavern::Invite);
///
///     void Tavern::Invite(UIGuests::Guests& guests) { guests.push_back(landlord->idle); }
class UIGuests : public Component {
public:
    using Guests = std::vector<Ref<SpriteClip>>;  // what each of them does meanwhile
    struct Invitation : WorldPart {
        Multicast<Guests&> OnSent;
    };

protected:
    void OnEnabled() override;

private:
    std::vector<Ref<Object>> seats;
    Ref<SpriteClip> host;  // if no other guest comes

    BOOST_DESCRIBE_CLASS(UIGuests, (Component), (), (), (seats, host))
};

}  // namespace quib
