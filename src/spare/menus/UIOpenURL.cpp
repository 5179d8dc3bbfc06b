/*
 * Opens the configured address through the Application on a click; an empty address does nothing.
 */
#include "spare/menus/UIOpenURL.h"

#include "engine/data/Describe.h"
#include "engine/frame/Application.h"

namespace quib {

REGISTER_COMPONENT(UIOpenURL)

void UIOpenURL::OnClick() {
    if (!url.empty()) World::Current().Part<Application>().OpenWebPage(url);
}

}  // namespace quib
