#pragma once

#include "engine/objects/Component.h"
#include "game/platform/AchievementTable.h"

namespace quib {

/// The one way for the game to report an achievement:
///
///     AchievementManager::Instance()->Achieved(AchievementManager::AID_PET_DOG, AchievementManager::unique);
///
/// How far those that count up have come is in the saved game.
class AchievementManager : public Component, public AchievementTable {
public:
    static constexpr int order = -50;

    enum AchievementType { unique = 0, progressive = 1 };

    static AchievementManager* Instance();

    /// A progressive one has made one more step.
    void Achieved(const AchievementId& id, AchievementType type);
    /// The end of this chapter; some have an achievement.
    void AchievedChapter(std::string_view chapterIdentifier);

protected:
    void OnEnabled() override;

private:
    void GameCompleted() { Achieved(AID_COMPLETE_GAME, unique); }

    BOOST_DESCRIBE_CLASS(AchievementManager, (Component), (), (), ())
};

}  // namespace quib
