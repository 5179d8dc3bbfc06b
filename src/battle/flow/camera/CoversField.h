#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/basics/Rect.h"
#include "engine/frame/World.h"
#include "engine/ui/UiComponent.h"

namespace quib {

/// Marks a display that lies over the field, so that the camera keeps those who matter clear of it:
///
///     {"class": "UiRect", "place": "BottomRight", "size": [300, 180]}, {"class": "CoversField"}
class CoversField : public UiComponent {
public:
    /// For speech: the field only moves aside for a while, and doesn't get smaller.
    bool WillPass() const { return passes; }
    /// In pixels, with the size it will have once it has arrived. Empty while it covers nothing.
    Rect Covered();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool whileFilled = false;  // only counts while it has visible children
    bool passes = false;

    BOOST_DESCRIBE_CLASS(CoversField, (UiComponent), (), (), (whileFilled, passes))
};

/// Everything that covers the field now.
class FieldCovers : public WorldPart {
public:
    /// Replaces the contents of both lists.
    void Read(std::vector<Rect>& lasting, std::vector<Rect>& passing) const;

private:
    friend class CoversField;
    std::vector<Ref<CoversField>> all;
};

}  // namespace quib
