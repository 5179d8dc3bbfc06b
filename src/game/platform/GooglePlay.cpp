/*
 * Connects the achievement and storage services to the native bridge. OnFirstFrame registers the
 * store, Load subscribes to the client and starts the bridge, and the sign-in answer then settles
 * signingIn. A save counts as done once it is handed over, whereas a read leaves its task in
 * readings until SaveFileRead completes it.
 */
#include "game/platform/GooglePlay.h"

#include <algorithm>
#include <cctype>

#include "core/objects/InstanceOf.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "game/platform/GooglePlayClient.h"
#include "game/platform/Platformer.h"

namespace quib {
namespace {

REGISTER_COMPONENT(GooglePlay)

GooglePlayBridge& Bridge() {
    // Needs a bridge; OnFirstFrame registers the store only if there is one.
    return *GooglePlayClient::Current().Bridge();
}

// Accepts "save1" but not "save_1" or an empty key. The letters are unsigned because isalnum is
// undefined for negative values.
bool IsFileName(const std::string& key) {
    return !key.empty() &&
           std::ranges::all_of(key, [](unsigned char letter) { return std::isalnum(letter); });
}

}  // namespace

GooglePlay* GooglePlay::Instance() {
    return InstanceOf<GooglePlay>().Get();
}

void GooglePlay::OnFirstFrame() {
    if (!GooglePlayClient::Current().Bridge()) return;
    // A reference, so the assignment below fills the slot that Instance reads. A second copy finds
    // it taken and destroys itself.
    Ref<GooglePlay>& store = InstanceOf<GooglePlay>();
    if (store && store != this) return Destroy();
    store = this;
    Platformer::Current().RegisterBackend(*this);
}

void GooglePlay::OnDestroyed() {
    Platformer::Current().UnregisterBackend(*this);
}

std::shared_ptr<PlatformTask> GooglePlay::Load() {
    LogInfo("GooglePlay: Loading Google Play integration...");
    hasAskedPlayer = false;
    signingIn = std::make_shared<PlatformTask>();
    auto& client = GooglePlayClient::Current();
    client.OnSignedInOrOut.Subscribe(this, &GooglePlay::SignedInOrOut);
    client.OnSaveFileRead.Subscribe(this, &GooglePlay::SaveFileRead);
    Bridge().start();
    return signingIn;
}

/// Asks the player only once.
void GooglePlay::SignedInOrOut(bool isSignedIn) {
    if (isSignedIn) return signingIn->Succeed();
    if (hasAskedPlayer) return signingIn->Fail("GooglePlay: Explicit sign in failed");
    // A sign-out after a silent sign-in ends here, with the task already over, and doesn't bring
    // up a request.
    if (signingIn->IsOver()) return;
    hasAskedPlayer = true;
    Bridge().signIn();
}

void GooglePlay::CheckIsLoaded() const {
    Check(IsLoaded(), "GooglePlay: It is used before it has loaded");
}

void GooglePlay::Achieved(const std::string& identifier) {
    CheckIsLoaded();
    Bridge().unlock(identifier);
}

// The target is dropped, as the bridge takes only the number of steps.
void GooglePlay::Achieved(const std::string& identifier, int current, int) {
    CheckIsLoaded();
    Bridge().setSteps(identifier, current);
}

void GooglePlay::ShowAchievements() {
    CheckIsLoaded();
    Bridge().showAchievements();
}

std::shared_ptr<PlatformTask> GooglePlay::Save(const std::string& key, std::string data) {
    CheckIsLoaded();
    if (!IsFileName(key))
        return PlatformTask::Failure("GooglePlay: '" + key + "' can't be the name of a file");
    Bridge().writeSaveFile(key, data);
    return PlatformTask::Done();
}

std::shared_ptr<PlatformTask> GooglePlay::Load(const std::string& key) {
    CheckIsLoaded();
    if (!IsFileName(key))
        return PlatformTask::Failure("GooglePlay: '" + key + "' can't be the name of a file");
    std::shared_ptr<PlatformTask>& reading = readings[key];
    // Overlapping reads of one key share a task, which the first answer completes.
    if (!reading) reading = std::make_shared<PlatformTask>();
    auto task = reading;  // keeps the task: the bridge may answer at once
    Bridge().readSaveFile(key);
    return task;
}

void GooglePlay::SaveFileRead(const std::string& name, const std::string& contents) {
    // The entry is taken out before the task succeeds, so a new read started by its handlers gets
    // a fresh task.
    if (auto reading = readings.extract(name)) reading.mapped()->Succeed(contents);
}

}  // namespace quib
