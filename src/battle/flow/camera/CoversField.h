#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/basics/Rect.h"
#include "engine/frame/World.h"
#include "engine/ui/UiComponent.h"

namespace quib {

/// Lies over the field, so the camera keeps those who matter away from below it:
///
///     {"class": "UiRect", "place": "BottomRight", "size": [300, 180]}, {"class": "CoversField"}
class CoversField : public UiComponent {
public:
    /// Somebody speaks: the field only moves out from below it, and back; it isn't made smaller for its sake.
    bool WillPass() const { return passes; }
    /// In pixels, and as large as it will be when it has arrived. Of no size while it covers nothing.
    Rect Covered();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool whileFilled = false;  // only while something lies in it
    bool passes = false;

    BOOST_DESCRIBE_CLASS(CoversField, (UiComponent), (), (), (whileFilled, passes))
};

/// All that lies over the field now.
class FieldCovers : public WorldPart {
public:
    /// Replaces what is in the lists.
    void Read(std::vector<Rect>& lasting, std::vector<Rect>& passing) const;

private:
    friend class CoversField;
    std::vector<Ref<CoversField>> all;
};

}  // namespace quib
