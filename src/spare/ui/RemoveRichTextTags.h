#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Takes all markup out of the UiText beside it, for texts that others write.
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
