/*
 * Switches the banner between a level in play and a decided one, as the battle's events demand.
 * PhaseChanged resets it at each LevelStart, so that nothing remains of the last result, and
 * Decided shows the new one with its sound.
 */
#include "app/arena/ArenaBanner.h"

#include "app/arena/ArenaBattle.h"
#include "engine/data/Describe.h"
#include "presentation/audio/MusicDirector.h"
#include "presentation/audio/Sound.h"

namespace quib {

REGISTER_COMPONENT(ArenaBanner)

void ArenaBanner::OnEnabled() {
    WhileEnabled(ArenaBattle::Current().OnPhaseChanged, &ArenaBanner::PhaseChanged);
    WhileEnabled(ArenaBattle::Current().OnDecided, &ArenaBanner::Decided);
}

void ArenaBanner::PhaseChanged(Phase, Phase to) {
    if (to != Phase::LevelStart) return;
    for (const Ref<Object>& shown : {won, lost, invitation})
        shown->SetActive(false);
    hint->SetActive(true);
    // Which of the two was played isn't remembered, so both are stopped.
    for (const Ref<SoundDef>& heard : {victory, defeat})
        Sound::Stop(*this, heard.Get());
    Get<MusicDirector>()->Change(music.Get(), true);
}

void ArenaBanner::Decided(bool isWon) {
    hint->SetActive(false);
    (isWon ? won : lost)->SetActive(true);
    invitation->SetActive(true);
    Get<MusicDirector>()->Change(nullptr, true);
    Sound::Play(*this, (isWon ? victory : defeat).Get());
}

}  // namespace quib
