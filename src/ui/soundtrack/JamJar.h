#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class UiImage;
}

namespace quib {

/// Shows progress as a jar that fills with jam. A full jar gets a lid.
class JamJar : public Component {
public:
    void Fill(float part);

private:
    Ref<UiImage> jam;
    Ref<Object> surface;  // placed at the top of the jam
    Ref<Object> lid;
    float empty = 0.064f, full = 0.763f;  // heights of the jam, as fractions of the picture

    BOOST_DESCRIBE_CLASS(JamJar, (Component), (), (), (jam, surface, lid, empty, full))
};

}  // namespace quib
