#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

/// Puts pictures of keys and buttons into the gaps that the UiText beside it leaves for them, and changes them
/// as soon as the player takes up something else. Each appears with its place in a text that is being typed.
class TextGlyphs : public Component {
protected:
    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override { Clear(); }

private:
    /// One after the other in a gap.
    struct Glyph {
        int gap;
        Ref<Object> picture;
        float left, width;  // in units of the picture, from the beginning of the gap
    };
    void Update();
    void Clear();
    /// How wide they are together.
    float AddGlyphs(int gap, const std::string& name);

    std::vector<Glyph> glyphs;
    std::vector<float> widths;  // of the gaps, in the same units
    bool isUpdating = false;

    BOOST_DESCRIBE_CLASS(TextGlyphs, (Component), (), (), ())
};

}  // namespace quib
