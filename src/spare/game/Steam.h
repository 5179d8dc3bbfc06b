#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Holds the place of the desktop store. It is never connected, so the game counts as Standalone on desktops.
class Steam : public Component {
public:
    /// Null as long as the game isn't connected to the store.
    static Steam* Instance() { return nullptr; }
    bool Initialized() const { return false; }

    /// Opens a game's page in front of this game. Returns false if that isn't possible.
    static bool ActivateGameOverlayToStore(int /*appId*/) { return false; }

    int appId = 0;
    float minStatsStoreInterval = 10;  // in seconds

private:
    BOOST_DESCRIBE_CLASS(Steam, (Component), (appId, minStatsStoreInterval), (), ())
};

}  // namespace quib
