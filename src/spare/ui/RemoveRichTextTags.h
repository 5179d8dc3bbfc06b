#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Removes all markup from the UiText beside it, for texts written by others.
class RemoveRichTextTags : public Component {
protected:
    void OnEnabled() override;
    void OnStep() override;

private:
    void TextChanged() { textChanged = true; }

    bool textChanged = false;

    BOOST_DESCRIBE_CLASS(RemoveRichTextTags, (Component), (), (), ())
};

}  // namespace quib
