#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/frame/World.h"

namespace quib {

/// The store services of an Android phone, as the application's native part offers them: each call by this
/// name, with these arguments. Reading a file that isn't there answers with an empty text.
class GooglePlayBridge {
public:
    virtual ~GooglePlayBridge() = default;

    virtual void start() = 0;   // says then whether the player is signed in
    virtual void signIn() = 0;  // asks the player
    virtual void signOut() = 0;
    virtual void unlock(const std::string& achievement) = 0;
    virtual void setSteps(const std::string& achievement, int steps) = 0;
    virtual void showAchievements() = 0;
    virtual void writeSaveFile(const std::string& name, const std::string& contents) = 0;
    virtual void readSaveFile(const std::string& name) = 0;
};

/// The game's side of it: holds the bridge, and hears what it reports. The native part calls on any thread;
/// the game hears it in its next frame.
class GooglePlayClient : public WorldPart {
public:
    static GooglePlayClient& Current() { return World::Current().Part<GooglePlayClient>(); }

    /// The application's Android part sets one before the first scene is loaded. Elsewhere there is none.
    void SetBridge(GooglePlayBridge* value) { bridge = value; }
    GooglePlayBridge* Bridge() const { return bridge; }

    bool IsSignedIn() const { return isSignedIn; }
    Multicast<bool> OnSignedInOrOut;
    Multicast<std::string, std::string> OnSaveFileRead;  // its name and contents

    // The native part calls these, on any thread.
    void onSignIn() { Report(true); }
    void onSignOut() { Report(false); }
    void onSaveFileRead(const std::string& name, const std::string& contents);

private:
    void Report(bool nowSignedIn);

    GooglePlayBridge* bridge = nullptr;
    bool isSignedIn = false;
};

}  // namespace quib
