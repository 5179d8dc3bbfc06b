#pragma once

#include <map>

#include "engine/objects/Component.h"
#include "game/platform/Achievements.h"
#include "game/platform/StorageBackend.h"

namespace quib {

/// Signs the player in to the store on Android, reports achievements, and keeps a copy of the saved game
/// there. Part of the global scene. Does nothing without the native bridge.
class GooglePlay : public Component, public AchievementsBackend, public StorageBackend {
public:
    static GooglePlay* Instance();

    std::string Identifier() const override { return "GooglePlay"; }
    int Priority() const override { return 100; }
    std::shared_ptr<PlatformTask> Load() override;

    void Achieved(const std::string& identifier) override;
    void Achieved(const std::string& identifier, int current, int target) override;
    bool CanShowAchievements() const override { return true; }
    void ShowAchievements() override;

    /// The key is used as a file name.
    std::shared_ptr<PlatformTask> Save(const std::string& key, std::string data) override;
    std::shared_ptr<PlatformTask> Load(const std::string& key) override;
    void Remove(const std::string&) override {}

protected:
    void OnFirstFrame() override;
    void OnDestroyed() override;

private:
    void SignedInOrOut(bool isSignedIn);
    void SaveFileRead(const std::string& name, const std::string& contents);
    void CheckIsLoaded() const;

    bool hasAskedPlayer = false;
    std::shared_ptr<PlatformTask> signingIn;
    std::map<std::string, std::shared_ptr<PlatformTask>> readings;  // keyed by file name

    BOOST_DESCRIBE_CLASS(GooglePlay, (Component), (), (), ())
};

}  // namespace quib
