#include "spare/menus/UIShowInGameModes.h"

#include "engine/data/Describe.h"
#include "game/catalog/Catalog.h"

namespace quib {

REGISTER_COMPONENT(UIShowInGameModes)

bool UIShowInGameModes::IsShown() const {
    return Catalog::Includes(showInModes);
}

}  // namespace quib
