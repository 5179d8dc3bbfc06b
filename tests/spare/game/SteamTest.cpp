/*
 * Loads a store object that has an app id and runs two frames, then checks that neither the
 * component nor the static functions report a connection, because an id alone must not count as
 * one.
 */
#include "spare/game/Steam.h"

#include "engine/FileTest.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

using SteamTest = FileTest;

TEST_F(SteamTest, AGameWithTheStoresNumberIsStillNotConnectedToIt) {
    Write("store.json", R"([{"name": "store", "components": [{"class": "Steam", "appId": 7}]}])");
    world.scenes.Load("store.json");
    RunFrames(2);
    const auto* store = world.scenes.FindObject("store")->Get<Steam>();
    EXPECT_FALSE(store->Initialized());
    EXPECT_FALSE(Steam::Instance());
    EXPECT_FALSE(Steam::ActivateGameOverlayToStore(store->appId));
}

}  // namespace
}  // namespace quib
