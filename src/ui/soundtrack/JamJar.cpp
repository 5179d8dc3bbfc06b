/*
 * Maps progress to a jam height inside the jar's picture and switches between bare surface and
 * lid.
 */
#include "ui/soundtrack/JamJar.h"

#include <glm/common.hpp>

#include "engine/data/Describe.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiRect.h"

namespace quib {

REGISTER_COMPONENT(JamJar)

void JamJar::Fill(float part) {
    // With the default heights, a part of 0.5 gives 0.064 + 0.5 * 0.699 = 0.4135.
    const float height = glm::mix(empty, full, part);
    jam->SetFillAmount(height);
    UiRect::Of(*surface).SetAnchors({0.5f, height}, {0.5f, height});
    surface->SetActive(part > 0 && part < 1);
    lid->SetActive(part >= 1);
}

}  // namespace quib
