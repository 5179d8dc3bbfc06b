#pragma once

#include "engine/objects/Component.h"
#include "game/platform/AchievementTable.h"

namespace quib {

/// The game reports all achievements here:
///
///     AchievementManager::Instance()->Achieved(AchievementManager::AID_PET_DOG, AchievementManager::unique);
///
/// The counts of progressive ones are in the saved game.
class AchievementManager : public Component, public AchievementTable {
public:
    static constexpr int order = -50;

    enum AchievementType { unique = 0, progressive = 1 };

    static AchievementManager* Instance();

    /// Unlocks a unique achievement, or counts a progressive one up by one step.
    void Achieved(const AchievementId& id, AchievementType type);
    /// Called at the end of a chapter; some have an achievement.
    void AchievedChapter(std::string_view chapterIdentifier);

protected:
    void OnEnabled() override;

private:
    void GameCompleted() { Achieved(AID_COMPLETE_GAME, unique); }

    BOOST_DESCRIBE_CLASS(AchievementManager, (Component), (), (), ())
};

}  // namespace quib
