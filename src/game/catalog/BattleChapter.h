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

/// A chapter: levels of battle around one guest hero.
class BattleChapter : public Asset {
public:
    GameMode includeInModes = GameMode::All;
    std::string identifier;            // in the saved game
    bool nonSequentialLevels = false;  // they are played in any order
    bool countLevelsAsQuests = false;  // for how much of the game is done
    std::vector<Ref<BattleLevel>> levels;
    Ref<DialogueProject> dialogues;
    DialogueReference tutoCombo;           // explains combos
    bool triggerTutoComboOnCombo = false;  // as soon as one is possible
    GameLoadReference returnTo;            // after its last level
    Ref<MusicItem> musicCalm;              // by the types of music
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

    /// It doesn't exist in the mode in which the game runs.
    bool IsLocked() const;

    /// None if there is no such level.
    BattleLevel* FindLevel(std::string_view levelIdentifier) const;
    BattleLevel* FindLevel(int levelIndex) const;

    /// The first one that isn't locked, or none.
    BattleLevel* FirstLevel() const;
    /// The one that is played after this one, or none. Where levels have no order, none is next or last.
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
