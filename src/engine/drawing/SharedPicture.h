#pragma once

#include <memory>

#include "engine/drawing/Picture.h"

namespace engine {

/// A picture of which others can be made. They keep it for as long as a task may still draw them, even if its
/// sprite is gone.
class SharedPicture : public Picture, public std::enable_shared_from_this<SharedPicture> {
public:
    SharedPicture() = default;
    explicit SharedPicture(const Picture& like) : Picture(like) {}

    /// Null if it isn't such a picture.
    static std::shared_ptr<const Picture> Find(const Picture& picture) {
        const auto* shared = dynamic_cast<const SharedPicture*>(&picture);
        return shared ? shared->shared_from_this() : nullptr;
    }
};

}  // namespace engine
