#pragma once

#include "game/catalog/BattleChapter.h"
#include "game/flow/DialogueMusic.h"
#include "presentation/audio/MusicDirector.h"

namespace quib {

enum class Phase;

/// Plays the music of a battle. Each chapter has its own pieces, and each level defines the type it starts
/// with. Bosses, triggers and dialogues only know the MusicType. Belongs on the Battleground's object.
class BattleMusicDirector : public MusicDirector, public DialogueMusic {
public:
    using MusicDirector::Change;
    /// Logs a warning if there is no current chapter.
    void Change(MusicType type, bool immediate);
    void ChangeTo(MusicType type) override { Change(type, true); }

    /// Null means silence.
    MusicItem* GetMusicForChapter(const BattleChapter& chapter, MusicType type) const;

    /// The chapter whose music is played, or null.
    const BattleChapter* CurrentChapter() const;

    Ref<BattleChapter> trialChapter;  // provides the music for levels without a chapter

    // For bosses in chapters without music of their own.
    Ref<MusicItem> musicBossPhase1;
    Ref<MusicItem> musicBossPhase2;
    Ref<MusicItem> musicBossPhase3;
    Ref<MusicItem> musicBossEnd;

protected:
    void OnEnabled() override;

private:
    void PhaseChanged(Phase from, Phase to);
    Routine ChangeAfterFade();

    BOOST_DESCRIBE_CLASS(BattleMusicDirector, (MusicDirector),
                         (trialChapter, musicBossPhase1, musicBossPhase2, musicBossPhase3, musicBossEnd), (),
                         ())
};

}  // namespace quib
