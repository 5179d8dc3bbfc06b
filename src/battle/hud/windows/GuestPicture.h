#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Lets its UiImage show the guest hero of this battle, so that lessons show the hero they talk about.
class GuestPicture : public Component {
protected:
    void OnEnabled() override;

private:
    BOOST_DESCRIBE_CLASS(GuestPicture, (Component), (), (), ())
};

}  // namespace quib
