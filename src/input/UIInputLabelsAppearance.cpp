/*
 * Picks the template for labels in the UI or among sprites; Automatic has to be resolved by the
 * caller, since it throws like an unknown value.
 */
#include "input/UIInputLabelsAppearance.h"

#include <stdexcept>

#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(UIInputLabelsAppearance)

const Ref<Object>& UIInputLabelsAppearance::GetTemplateForContext(Context context) const {
    switch (context) {
        case Context::UI: return uiTemplate;
        case Context::Sprite: return spriteTemplate;
        case Context::Automatic: break;
    }
    throw std::invalid_argument("No template for context " + std::to_string(int(context)));
}

}  // namespace quib
