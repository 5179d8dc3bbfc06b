#include "app/arena/ArenaBanner.h"

#include "app/arena/ArenaBattle.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ArenaBanner)

void ArenaBanner::OnEnabled() {
    WhileEnabled(Battle().OnPhaseChanged, &ArenaBanner::PhaseChanged);
}

void ArenaBanner::PhaseChanged(Phase, Phase to) {
    const bool hasHeroes = Battle().MainPlayer();
    won->SetActive(to == Phase::LevelEnd && hasHeroes);
    lost->SetActive(to == Phase::LevelEnd && !hasHeroes);
    invitation->SetActive(to == Phase::LevelEnd);
}

}  // namespace quib
