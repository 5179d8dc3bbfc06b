#include "presentation/effects/Clouds.h"

#include <SDL_platform.h>

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(Clouds)

void Clouds::OnEnabled() {
    if (std::string_view(SDL_GetPlatform()) == "Android") Owner().SetActive(false);
}

}  // namespace quib
