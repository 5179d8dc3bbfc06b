#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

/// Shows pictures of keys and buttons in the gaps that the UiText beside it leaves for them, and updates them
/// when the player changes devices. While a text is being typed, each appears in its turn.
class TextGlyphs : public Component {
protected:
    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override { Clear(); }

private:
    /// One picture; a gap can hold several in a row.
    struct Glyph {
        int gap;
        Ref<Object> picture;
        float left, width;  // in picture units, from the start of the gap
    };
    void Update();
    void Clear();
    /// Returns their total width.
    float AddGlyphs(int gap, const std::string& name);

    std::vector<Glyph> glyphs;
    std::vector<float> widths;  // of the gaps, in picture units
    bool isUpdating = false;

    BOOST_DESCRIBE_CLASS(TextGlyphs, (Component), (), (), ())
};

}  // namespace quib
