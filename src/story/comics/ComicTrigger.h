#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

/// Shows a comic as soon as its scene is there.
class ComicTrigger : public Component {
public:
    Ref<Object> comicToLoadOnStart;

protected:
    void OnFirstFrame() override;

private:
    BOOST_DESCRIBE_CLASS(ComicTrigger, (Component), (comicToLoadOnStart), (), ())
};

}  // namespace quib
