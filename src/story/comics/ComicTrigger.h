#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

/// Plays a comic as soon as its scene has loaded.
class ComicTrigger : public Component {
public:
    Ref<Object> comicToLoadOnStart;

protected:
    void OnFirstFrame() override;

private:
    BOOST_DESCRIBE_CLASS(ComicTrigger, (Component), (comicToLoadOnStart), (), ())
};

}  // namespace quib
