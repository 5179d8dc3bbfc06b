#pragma once

#include <glm/vec2.hpp>
#include <optional>

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace quib {

struct TweenEventArgs;

/// Nothing in the interface just appears. This slides its object in from outside, or lets it grow in its
/// place, and takes it away in the same way:
///
///     {"class": "AnimatedVisibility", "from": [0, 240]}
///     AnimatedVisibility::Show(*note, isWanted);
class AnimatedVisibility : public UiComponent {
public:
    /// Switches the object on, or off once it has left. Objects without a AnimatedVisibility are switched at
    /// once.
    static void Show(Object& part, bool isShown);
    bool IsLeaving() const { return isLeaving; }

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    void Move(float to);
    void Arrived(const TweenEventArgs& end);
    float Away() const { return away; }
    void SetAway(float value);

    std::optional<glm::vec2> from;  // none: it grows
    bool opens = false;             // it grows in height only
    float turn = 0;                 // degrees, while it is away
    float delay = 0;                // seconds before it comes
    float seconds = 0.35f;

    float away = 0;  // 0: in its place, 1: gone
    bool isLeaving = false;

    BOOST_DESCRIBE_CLASS(AnimatedVisibility, (UiComponent), (), (), (from, opens, turn, delay, seconds))
};

}  // namespace quib
