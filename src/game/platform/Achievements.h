#pragma once

#include "game/platform/AchievementId.h"
#include "game/platform/PlatformService.h"

namespace quib {

/// A store with achievements.
class AchievementsBackend : public virtual PlatformBackend {
public:
    virtual void Achieved(const std::string& identifier) = 0;
    virtual void Achieved(const std::string& identifier, int current, int target) = 0;
    virtual bool CanShowAchievements() const { return false; }
    virtual void ShowAchievements() {}
    virtual bool CanResetAchievements() const { return false; }
    virtual void ResetAchievements() {}
};

/// Reports achievements to every store. Stores that are still loading are skipped.
class Achievements : public PlatformServiceOf<AchievementsBackend> {
public:
    std::string Identifier() const override { return "Achievements"; }

    void Achieved(const AchievementId& id);
    void Achieved(const AchievementId& id, int current, int target);

    /// The store's own achievements screen.
    bool CanShowAchievements() const;
    void ShowAchievements();
    bool CanResetAchievements() const;
    void ResetAchievements();

private:
    template <class Callback>
    void NotifyEach(const AchievementId& id, Callback callback);
};

}  // namespace quib
