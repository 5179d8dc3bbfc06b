#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// A UiImage of the guest hero who is in the battle, so that lessons show the hero they talk about.
class GuestPicture : public Component {
protected:
    void OnEnabled() override;

private:
    BOOST_DESCRIBE_CLASS(GuestPicture, (Component), (), (), ())
};

}  // namespace quib
