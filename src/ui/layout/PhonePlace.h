#pragma once

#include <glm/vec2.hpp>
#include <optional>

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace quib {

/// Where something lies on a screen that is held in the hand, if it lies elsewhere or is larger there:
///
///     {"class": "UiRect", "place": "TopLeft", "position": [24, -404], "size": [400, 104]},
///     {"class": "PhonePlace", "position": [148, -14], "size": [740, 112]}
class PhonePlace : public UiComponent {
public:
    static bool IsOnPhone();

protected:
    void OnEnabled() override;

private:
    struct Look {
        glm::vec2 position{0}, size{0};
        float textSize = 0;
    };
    Look Read();
    void Apply(const Look& look);
    void ScreenChanged();

    std::optional<glm::vec2> position;
    std::optional<glm::vec2> size;
    std::optional<float> textSize;  // of the UiText beside it

    std::optional<Look> elsewhere;
    bool isApplied = false;

    BOOST_DESCRIBE_CLASS(PhonePlace, (UiComponent), (), (), (position, size, textSize))
};

}  // namespace quib
