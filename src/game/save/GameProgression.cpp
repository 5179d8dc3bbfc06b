/*
 * Evaluates conditions on the player's progress against the current save. A requirement with a
 * single target first checks that the target is set and, for catalog objects, included; then it
 * asks the save, and finally compares the answer with negate or requireCollected. A missing or
 * locked target therefore counts as no progress, which meets a negated requirement.
 */
#include "game/save/GameProgression.h"

#include <algorithm>
#include <stdexcept>

#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/UnlockableItem.h"
#include "game/save/SaveKeeper.h"

namespace quib {
namespace {

REGISTER_VALUE(AndRequirement, IRequirement)
REGISTER_VALUE(OrRequirement, IRequirement)
REGISTER_VALUE(ChapterRequirement, IRequirement)
REGISTER_VALUE(LevelRequirement, IRequirement)
REGISTER_VALUE(UnlockableItemRequirement, IRequirement)
REGISTER_VALUE(BingoItemRequirement, IRequirement)
REGISTER_VALUE(DialogPlayedRequirement, IRequirement)
REGISTER_VALUE(AdventureFlagRequirement, IRequirement)

/// Can't come from a data file, only from code.
[[noreturn]] void Refuse(const char* what, Progress requirement) {
    throw std::invalid_argument(std::string("Invalid ") + what +
                                " requirement: " + std::to_string(int(requirement)));
}

// Without a save, conditions are judged against a new game, where the tutorial is the only
// unlocked chapter.
const GameSave& Save() {
    static const GameSave newGame;
    const GameSave* save = SaveKeeper::Current().Save();
    return Check(save, "GameProgression: There is no saved game yet") ? *save : newGame;
}

}  // namespace

bool GameProgression::AreRequirementsMet(const Requirements& requirements) {
    return std::ranges::all_of(requirements, [](const auto& one) { return !one || one->IsMet(); });
}

bool OrRequirement::IsMet() const {
    // Empty entries count as not met here, whereas AreRequirementsMet skips them.
    return std::ranges::any_of(requirements, [](const auto& one) { return one && one->IsMet(); });
}

bool ChapterRequirement::IsMet() const {
    auto hasProgress = [&] {
        switch (requirement) {
            case Progress::Unlocked: return Save().IsChapterUnlocked(*chapter);
            case Progress::Completed: return Save().IsChapterCompleted(*chapter);
            case Progress::Included: return true;
        }
        // Reached only with a number outside the enum.
        Refuse("chapter", requirement);
    };
    // The null check must come first, and hasProgress runs only for a chapter that isn't locked.
    // With negate, a locked chapter gives false != true, so the requirement is met.
    return (chapter && !chapter->IsLocked() && hasProgress()) != negate;
}

bool LevelRequirement::IsMet() const {
    auto hasProgress = [&] {
        switch (requirement) {
            case Progress::Unlocked: return Save().IsLevelUnlocked(*level);
            case Progress::Completed: return Save().IsLevelCompleted(*level);
            case Progress::Included: return true;
        }
        Refuse("level", requirement);
    };
    // A level without a chapter can still be included, but a locked chapter excludes all its
    // levels.
    const bool isIncluded = level && !level->IsLocked() && !(level->chapter && level->chapter->IsLocked());
    return (isIncluded && hasProgress()) != negate;
}

bool UnlockableItemRequirement::IsMet() const {
    // With requireCollected off, a missing or excluded item gives false == false, so the
    // requirement is met.
    return (item && item->IsIncluded() && Save().IsItemCollected(*item)) == requireCollected;
}

bool DialogPlayedRequirement::IsMet() const {
    return (dialogue.IsSet() && Save().HasDialogBeenPlayed(dialogue)) != negate;
}

bool AdventureFlagRequirement::IsMet() const {
    // An empty name is settled here, before the save would complain about it.
    return (!flagName.empty() && Save().GetAdventureFlag(flagName)) != negate;
}

}  // namespace quib
