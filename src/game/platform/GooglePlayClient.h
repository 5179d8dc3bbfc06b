#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/frame/World.h"

namespace quib {

class GooglePlayClient;

/// The store services on Android, implemented by the app's native part. The names and arguments must not
/// change, since the native part relies on them. Reading a missing file returns an empty text.
class GooglePlayBridge {
public:
    virtual ~GooglePlayBridge() = default;

    /// The listener receives all later reports.
    virtual void setListener(GooglePlayClient& listener) = 0;
    virtual void start() = 0;   // then reports whether the player is signed in
    virtual void signIn() = 0;  // asks the player
    virtual void signOut() = 0;
    virtual void unlock(const std::string& achievement) = 0;
    virtual void setSteps(const std::string& achievement, int steps) = 0;
    virtual void showAchievements() = 0;
    virtual void writeSaveFile(const std::string& name, const std::string& contents) = 0;
    virtual void readSaveFile(const std::string& name) = 0;
};

/// The game's side of the bridge. Calls from the native part can arrive on any thread; their events are
/// raised in the next frame.
class GooglePlayClient : public WorldPart {
public:
    static GooglePlayClient& Current() { return World::Current().Part<GooglePlayClient>(); }

    /// Set by the app's Android part before the first scene is loaded. Null on other platforms.
    void SetBridge(GooglePlayBridge* value);
    GooglePlayBridge* Bridge() const { return bridge; }

    bool IsSignedIn() const { return isSignedIn; }
    Multicast<bool> OnSignedInOrOut;
    Multicast<std::string, std::string> OnSaveFileRead;  // name and contents

    // Called by the native part, on any thread.
    void onSignIn() { Report(true); }
    void onSignOut() { Report(false); }
    void onSaveFileRead(const std::string& name, const std::string& contents);

private:
    void Report(bool nowSignedIn);

    GooglePlayBridge* bridge = nullptr;
    bool isSignedIn = false;
};

}  // namespace quib
