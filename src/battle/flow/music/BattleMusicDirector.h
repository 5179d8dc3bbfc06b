#pragma once

#include "game/catalog/BattleChapter.h"
#include "game/flow/DialogueMusic.h"
#include "presentation/audio/MusicDirector.h"

namespace quib {

enum class Phase;

/// Plays the music of a battle: each chapter has its own pieces, and each level says which kind it begins
/// with. It lies beside the Battleground, and its name of a kind is all that bosses, triggers and dialogues
/// know.
class BattleMusicDirector : public MusicDirector, public DialogueMusic {
public:
    using MusicDirector::Change;
    /// Logs a warning if there is no chapter now.
    void Change(MusicType type, bool immediate);
    void ChangeTo(MusicType type) override { Change(type, true); }

    /// None is silence.
    MusicItem* GetMusicForChapter(const BattleChapter& chapter, MusicType type) const;

    /// Whose music is played, or none.
    const BattleChapter* CurrentChapter() const;

    Ref<BattleChapter> trialChapter;  // lends its music to levels that belong to none

    // For bosses, where a chapter has nothing of its own.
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
