#pragma once

#include <optional>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/ui/UiComponent.h"

namespace quib {

/// Keeps a child clear of the screen's notches, round corners and system bars: the first child, or the one
/// that data names.
class SafeAreaRect : public UiComponent {
public:
    /// The child has been fitted to another area.
    Multicast<> Changed;

protected:
    void OnEnabled() override;

private:
    void Fit();
    UiRect* Child() const;
    Rect SafeArea();

    Ref<UiRect> safeAreaChild;
    std::optional<Rect> fitted;  // as last set

    BOOST_DESCRIBE_CLASS(SafeAreaRect, (UiComponent), (), (), (safeAreaChild))
};

}  // namespace quib
