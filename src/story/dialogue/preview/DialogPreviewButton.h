#pragma once

#include <string>

#include "core/Engine.h"
#include "ui/buttons/UIButtonBase.h"

namespace engine {
class UiText;
}

namespace quib {

class DialogPreviewManager;

/// An entry in the preview's lists of scripts and nodes.
class DialogPreviewButton : public UIButtonBase {
public:
    void Show(DialogPreviewManager& manager, const std::string& name, bool isNode);

protected:
    void OnClick() override;

private:
    Ref<UiText> label;

    Ref<DialogPreviewManager> manager;
    std::string name;
    bool isNode = false;

    BOOST_DESCRIBE_CLASS(DialogPreviewButton, (UIButtonBase), (), (), (label))
};

}  // namespace quib
