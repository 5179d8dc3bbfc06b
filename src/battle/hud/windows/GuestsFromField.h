#pragma once

#include "ui/main/UIGuests.h"

namespace quib {

/// Invites those on the field to cocoa while the battle is paused: the heroes, and one monster of each kind.
class GuestsFromField : public Component {
protected:
    void OnEnabled() override;

private:
    void Invite(UIGuests::Guests& guests);

    BOOST_DESCRIBE_CLASS(GuestsFromField, (Component), (), (), ())
};

}  // namespace quib
