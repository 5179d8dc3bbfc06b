/*
 * Picks the music of a battle by turning a MusicType into a piece of the current chapter, which it
 * hands to the base class to play. At the start of a level PhaseChanged requests the level's own
 * type, either directly or through ChangeAfterFade when the previous music has to end first. Later
 * requests for a type go through the same Change, so they follow the same choice of chapter.
 */
#include "battle/flow/music/BattleMusicDirector.h"

#include "battle/flow/Battleground.h"
#include "engine/data/Describe.h"
#include "game/catalog/BattleLevel.h"

namespace quib {

REGISTER_COMPONENT(BattleMusicDirector)

void BattleMusicDirector::OnEnabled() {
    MusicDirector::OnEnabled();
    WhileEnabled(Battle().OnPhaseChanged, &BattleMusicDirector::PhaseChanged);
}

static MusicItem* ChooseItem(const Ref<MusicItem>& wanted, const Ref<MusicItem>& otherwise) {
    // A piece without a clip counts as missing, so an entry left empty in the chapter doesn't
    // silence a boss.
    return (wanted && wanted->mainItem.clip ? wanted : otherwise).Get();
}

// Only the boss types fall back to the director's own pieces. For the others, a gap in the chapter
// gives null.
MusicItem* BattleMusicDirector::GetMusicForChapter(const BattleChapter& chapter, MusicType type) const {
    switch (type) {
        case MusicType::Calm: return chapter.musicCalm.Get();
        case MusicType::Neutral: return chapter.musicNeutral.Get();
        case MusicType::Battle: return chapter.musicBattle.Get();
        case MusicType::BossPhase1: return ChooseItem(chapter.musicBossPhase1, musicBossPhase1);
        case MusicType::BossPhase2: return ChooseItem(chapter.musicBossPhase2, musicBossPhase2);
        case MusicType::BossPhase3: return ChooseItem(chapter.musicBossPhase3, musicBossPhase3);
        case MusicType::BossEnd: return ChooseItem(chapter.musicBossEnd, musicBossEnd);
        case MusicType::Custom1: return chapter.musicCustom1.Get();
        case MusicType::Custom2: return chapter.musicCustom2.Get();
        case MusicType::Custom3: return chapter.musicCustom3.Get();
        default: return nullptr;
    }
}

const BattleChapter* BattleMusicDirector::CurrentChapter() const {
    const BattleLevel* level = Battleground::Current().Level();
    return level && level->chapter ? level->chapter.Get() : trialChapter.Get();
}

void BattleMusicDirector::Change(MusicType type, bool immediate) {
    const BattleChapter* chapter = CurrentChapter();
    if (!chapter) return LogWarning("Cannot change music: Not in battle or no chapter set");
    Change(GetMusicForChapter(*chapter, type), immediate);
}

void BattleMusicDirector::PhaseChanged(Phase, Phase to) {
    const BattleLevel* level = Battleground::Current().Level();
    // A level without a chapter starts no music here, although later requests for it can still use
    // trialChapter.
    if (to != Phase::LevelStart || !level || !level->chapter) return;
    if (level->fadeOutPreviousMusic && IsPlaying()) {
        Start(ChangeAfterFade());
    } else if (level->musicType != MusicType::None) {
        Change(level->musicType, false);
    }
}

Routine BattleMusicDirector::ChangeAfterFade() {
    Stop();
    // Waits slightly longer than the fade, such as 2.1 seconds for a fadeOut of 2, so the new
    // piece doesn't cut it off. The level is looked up again afterwards because it may have
    // changed meanwhile.
    co_await Wait::ForSeconds(fadeOut + 0.1f);
    const BattleLevel* level = Battleground::Current().Level();
    if (level && level->musicType != MusicType::None) Change(level->musicType, false);
}

}  // namespace quib
