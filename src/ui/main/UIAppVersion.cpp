/*
 * Builds the version text once per enabling: the project version, a space, then one letter for
 * each included mode, so exhibition and demo together end in "ED".
 */
#include "ui/main/UIAppVersion.h"

#include "engine/data/Describe.h"
#include "engine/ui/UiText.h"
#include "game/catalog/Catalog.h"
#include "options/Version.h"

namespace quib {

REGISTER_COMPONENT(UIAppVersion)

void UIAppVersion::OnEnabled() {
    auto* text = Get<UiText>();
    if (!text) return;
    std::string version = Version::ProjectVersion().ToString() + " ";
    if (Catalog::Includes(GameMode::Exhibition)) version += "E";
    if (Catalog::Includes(GameMode::Demo)) version += "D";
    if (Catalog::Includes(GameMode::Testing)) version += "T";
    text->SetText(version);
}

}  // namespace quib
