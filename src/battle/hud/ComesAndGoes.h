#pragma once

#include <glm/vec2.hpp>
#include <optional>

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace quib {

struct TweenEventArgs;

/// Nothing of the interface just appears. This slides in from outside with all that lies on its object, or
/// grows there, and leaves in the same way:
///
///     {"class": "ComesAndGoes", "from": [0, 240]}
///     ComesAndGoes::Show(*note, isWanted);
class ComesAndGoes : public UiComponent {
public:
    /// Switches the object on, or off as soon as it has left. One that can't come and go is switched at once.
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
    float turn = 0;                 // degrees, on its way
    float delay = 0;                // seconds, when it comes
    float seconds = 0.35f;

    float away = 0;  // 0: it is there
    bool isLeaving = false;

    BOOST_DESCRIBE_CLASS(ComesAndGoes, (UiComponent), (), (), (from, opens, turn, delay, seconds))
};

}  // namespace quib
