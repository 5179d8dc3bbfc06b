#pragma once

#include <glm/vec2.hpp>
#include <optional>

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace quib {

/// Base of the components that move or resize an object on certain screens. Values that aren't given stay the
/// same.
class LayoutOverride : public UiComponent {
protected:
    void OnEnabled() override;
    virtual bool IsForThisScreen() const = 0;

private:
    struct Look {
        glm::vec2 position{0}, size{0};
        float scale = 1;
        float textSize = 0;
    };
    Look Read();
    void Apply(const Look& look);
    void ScreenChanged();

    std::optional<glm::vec2> position;
    std::optional<glm::vec2> size;
    std::optional<float> scale;     // includes all children
    std::optional<float> textSize;  // of the UiText beside it

    std::optional<Look> elsewhere;
    bool isApplied = false;

    BOOST_DESCRIBE_CLASS(LayoutOverride, (UiComponent), (), (), (position, size, scale, textSize))
};

}  // namespace quib
