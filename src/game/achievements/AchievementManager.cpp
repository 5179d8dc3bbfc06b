/*
 * Passes achievements from the game to the platform's achievements service. Chapter ends and the
 * completion of the game are turned into unique achievements, and all of them go through Achieved.
 * Progressive ones take their count from the saved game, raise it by one, report it and store it
 * again, so they need a loaded save, while unique ones don't.
 */
#include "game/achievements/AchievementManager.h"

#include "core/objects/InstanceOf.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "game/catalog/Catalog.h"
#include "game/platform/Achievements.h"
#include "game/platform/Platformer.h"
#include "game/save/SaveKeeper.h"

namespace quib {
namespace {

REGISTER_COMPONENT(AchievementManager)

}  // namespace

AchievementManager* AchievementManager::Instance() {
    return InstanceOf<AchievementManager>().Get();
}

void AchievementManager::OnEnabled() {
    Ref<AchievementManager>& manager = InstanceOf<AchievementManager>();
    // While another manager is registered, a newcomer destroys its owner and returns before it
    // subscribes. Otherwise the completion of the game would be reported twice.
    if (manager && manager != this) return Owner().Destroy();
    manager = this;
    WhileEnabled(Catalog::Current().OnCompleted, &AchievementManager::GameCompleted);
}

void AchievementManager::Achieved(const AchievementId& id, AchievementType type) {
    auto* service = Platformer::Current().GetService<Achievements>();
    if (!Check(service, "AchievementManager.Achieved: The game doesn't use the achievements service")) return;
    // Unique achievements leave here, before the saved game is asked for, so they also work
    // without one.
    if (type == unique) {
        LogInfo("Achieved {0}!", id.identifier);
        return service->Achieved(id);
    }
    GameSave* save = SaveKeeper::Current().Save();
    if (!Check(save, "AchievementManager.Achieved: There is no saved game to count {0} in", id.identifier))
        return;
    const std::string key(id.identifier);
    const int stored = save->GetProgressiveAchievementCount(key);
    // Stops at the maximum: with a maxValue of 10, a stored 3 becomes 4, and a stored 10 stays 10
    // and is reported again.
    const int count = stored < id.maxValue ? stored + 1 : id.maxValue;
    if (count == id.maxValue)
        LogInfo("AchievementManager.Achieved {0}! ({1} of {2})", id.identifier, count, id.maxValue);
    service->Achieved(id, count, id.maxValue);
    save->SetProgressiveAchievementCount(key, count);
}

void AchievementManager::AchievedChapter(std::string_view chapterIdentifier) {
    // Holds pointers so that an entry can be recognized by its address, as the bonus check below
    // does. A chapter that isn't listed reports nothing.
    static constexpr std::pair<std::string_view, const AchievementId*> ends[] = {
        {"Tutorial", &AID_END_OF_TUTORIAL},
        {"Vorn", &AID_END_VORN},
        {"Quandril", &AID_END_QUANDRIL},
        {"Gear", &AID_END_GEAR},
        {"Slime", &AID_END_SLIME},
        {"Hell", &AID_END_HELL},
        {"Time", &AID_END_TIME},
        {"Ghost", &AID_END_GHOST},
        {"Spy", &AID_END_SPY},
        {"Bonus", &AID_END_SECRET}};
    for (const auto& [chapter, achievement] : ends) {
        if (chapter != chapterIdentifier) continue;
        const GameSave* save = SaveKeeper::Current().Save();
        // The bonus levels can be played in any order, so ask the saved game whether all are done.
        if (achievement == &AID_END_SECRET && !(save && save->IsChapterCompleted("Bonus"))) return;
        Achieved(*achievement, unique);
    }
}

}  // namespace quib
