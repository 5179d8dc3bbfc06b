#pragma once

#include <map>

#include "engine/objects/Component.h"
#include "game/platform/Achievements.h"
#include "game/platform/StorageBackend.h"

namespace quib {

/// Signs the player in to the store of an Android phone, tells it of achievements and keeps a copy of the
/// saved game there. Stands in the global scene; without the native part it does nothing.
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

    /// The key is the name of the file.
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
    std::map<std::string, std::shared_ptr<PlatformTask>> readings;  // by the name of the file

    BOOST_DESCRIBE_CLASS(GooglePlay, (Component), (), (), ())
};

}  // namespace quib
