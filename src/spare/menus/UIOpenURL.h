#pragma once

#include <string>

#include "ui/buttons/UIButtonBase.h"

namespace quib {

/// Opens a web page.
class UIOpenURL : public UIButtonBase {
protected:
    void OnClick() override;

private:
    std::string url;

    BOOST_DESCRIBE_CLASS(UIOpenURL, (UIButtonBase), (), (), (url))
};

}  // namespace quib
