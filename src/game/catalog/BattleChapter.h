#pragma once

#include <string_view>
#include <vector>

#include "game/catalog/DialogueReference.h"
#include "game/catalog/GameFlags.h"
#include "game/catalog/GameLoadReference.h"

namespace engine {
class Material;
}

namespace quib {

class MusicItem;

/// A chapter: a series of battle levels with one guest hero.
class BattleChapter : public Asset {
public:
    GameMode includeInModes = GameMode::All;
    std::string identifier;            // used in saved games
    bool nonSequentialLevels = false;  // can be played in any order
    bool countLevelsAsQuests = false;  // counts them towards the completion of the game
    std::vector<Ref<BattleLevel>> levels;
    Ref<DialogueProject> dialogues;
    DialogueReference tutoCombo;           // explains combos
    bool triggerTutoComboOnCombo = false;  // explains it when the first combo becomes possible
    GameLoadReference returnTo;            // loaded after the last level
    Ref<MusicItem> musicCalm;              // one for each MusicType
    Ref<MusicItem> musicNeutral;
    Ref<MusicItem> musicBattle;
    Ref<MusicItem> musicBossPhase1;
    Ref<MusicItem> musicBossPhase2;
    Ref<MusicItem> musicBossPhase3;
    Ref<MusicItem> musicBossEnd;
    Ref<MusicItem> musicCustom1;
    Ref<MusicItem> musicCustom2;
    Ref<MusicItem> musicCustom3;
    Ref<Material> shadowMaterial;

    /// Whether the chapter is missing from the current game mode.
    bool IsLocked() const;

    /// Null if there is no such level.
    BattleLevel* FindLevel(std::string_view levelIdentifier) const;
    BattleLevel* FindLevel(int levelIndex) const;

    /// The first unlocked one, or null.
    BattleLevel* FirstLevel() const;
    /// The next unlocked level, or null. In chapters without an order, no level is next or last.
    BattleLevel* GetNextLevel(const BattleLevel& level) const;
    bool IsLastLevel(const BattleLevel& level) const;

protected:
    void OnLoaded() override;

private:
    int PositionOf(const BattleLevel& level) const;
    BattleLevel* FirstLevelFrom(size_t position) const;

    BOOST_DESCRIBE_CLASS(BattleChapter, (Asset),
                         (includeInModes, identifier, nonSequentialLevels, countLevelsAsQuests, levels,
                          dialogues, tutoCombo, triggerTutoComboOnCombo, returnTo, musicCalm, musicNeutral,
                          musicBattle, musicBossPhase1, musicBossPhase2, musicBossPhase3, musicBossEnd,
                          musicCustom1, musicCustom2, musicCustom3, shadowMaterial),
                         (), ())
};

}  // namespace quib
