#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class UiImage;
}

namespace quib {

/// Shows how much of something is done: the jam rises, and a full jar has a lid.
class JamJar : public Component {
public:
    void Fill(float part);

private:
    Ref<UiImage> jam;
    Ref<Object> surface;  // stands where the jam ends
    Ref<Object> lid;
    float empty = 0.064f, full = 0.763f;  // of the picture's height, where the jam ends then

    BOOST_DESCRIBE_CLASS(JamJar, (Component), (), (), (jam, surface, lid, empty, full))
};

}  // namespace quib
