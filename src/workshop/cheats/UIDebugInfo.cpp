#include "workshop/cheats/UIDebugInfo.h"

#include "battle/flow/Battleground.h"
#include "engine/data/Describe.h"
#include "engine/ui/UiText.h"
#include "game/catalog/BattleLevel.h"
#include "options/Version.h"

namespace quib {

REGISTER_COMPONENT(UIDebugInfo)

void UIDebugInfo::OnEnabled() {
    if (!text) text = Get<UiText>();
    if (Battleground* battle = Battleground::Main())
        WhileEnabled(battle->OnPhaseChanged, &UIDebugInfo::PhaseChanged);
    Write();
}

void UIDebugInfo::PhaseChanged(Phase, Phase to) {
    if (to == Phase::LevelStart) Write();
}

void UIDebugInfo::Write() {
    const Battleground* battle = Battleground::Main();
    const BattleLevel* level = battle ? battle->Level() : nullptr;
    const std::string version = "v" + Version::ProjectVersion().MajorMinorPatchBuild();
    if (text) text->SetText(level ? level->Name() + " | " + version : version);
}

}  // namespace quib
