/*
 * Writes a whole small game as JSON files and offers short ways to start it, look at it and read
 * its log. The constructor only writes files, which are read when a test loads something, so a
 * test can replace one of them before that. Scenes() and TakeLog() turn the state into one string,
 * so a single comparison covers both content and order.
 */
#pragma once

#include "engine/FileTest.h"
#include "engine/scenes/Scenes.h"
#include "game/flow/FlowParts.h"

namespace quib {

/// A small game with a title, a battle of two levels and an adventure of one room.
class FlowTest : public FileTest {
protected:
    FlowTest() {
        Write("scenes/global.json", R"([
            {"name": "Game", "components": [{"class": "GameManager", "settings": "settings.json",
                "cameraTemplate": "camera.json", "loadingScreen": "Screen"}]},
            {"name": "Screen", "components": [{"class": "SlowLoadingScreen"}]}])");
        Write("camera.json", R"({"name": "Camera", "components": [{"class": "Camera"}]})");
        Write("scenes/battle.json", R"({"name": "Battle", "components": [{"class": "FakeBattleMode"}]})");
        Write("scenes/adventure.json",
              R"({"name": "House", "components": [{"class": "FakeAdventureMode"}]})");
        // Five scenes with one empty object each, named like the file.
        for (const char* name : {"title", "credits", "level-1", "level-2", "kitchen"})
            Write(std::string("scenes/") + name + ".json", R"({"name": ")" + std::string(name) + R"("})");
        Write("settings.json", R"({"class": "GameSettings",
            "chapters": ["tutorial.json"], "rooms": ["kitchen.json"],
            "global": {"path": "scenes/global.json"}, "startScene": {"path": "scenes/title.json"},
            "credits": {"path": "scenes/credits.json"}, "globalBattle": {"path": "scenes/battle.json"},
            "globalAdventure": {"path": "scenes/adventure.json"}})");
        Write("tutorial.json", R"({"class": "BattleChapter", "identifier": "Tutorial",
            "levels": ["level-1.json", "level-2.json"]})");
        Write("level-1.json", R"({"class": "BattleLevel", "identifier": "1",
            "blueprint": {"path": "scenes/level-1.json"}})");
        Write("level-2.json", R"({"class": "BattleLevel", "identifier": "2",
            "blueprint": {"path": "scenes/level-2.json"}})");
        Write("kitchen.json", R"({"class": "RoomAsset", "identifier": "Kitchen",
            "roomScene": {"path": "scenes/kitchen.json"}})");
    }

    /// Runs until the title is on the screen.
    void StartGame() {
        world.scenes.Load("scenes/global.json");
        RunFrames(1);
        // Game() dereferences the instance, so the global scene with the game manager has to be
        // loaded before this.
        Game().LoadStartScene();
        RunSeconds(1);
        // Drops what the start itself has logged, so that a test's first TakeLog() has only its
        // own events.
        TakeLog();
    }

    GameManager& Game() { return *GameManager::Instance(); }
    BattleLevel& Level(int number) {
        return *Assets::Get<BattleLevel>("level-" + std::to_string(number) + ".json");
    }

    /// The names of the loaded scenes' files.
    std::string Scenes() const {
        std::string names;
        for (const auto& scene : world.scenes.Loaded()) {
            const std::string& path = scene->Path();
            // A scene that comes from no file has no name to show.
            if (path.empty()) continue;
            if (!names.empty()) names += " ";
            // Cuts off "scenes/" with 7 characters and ".json" with 5, together 12: of the 17 in
            // "scenes/title.json" the 5 of "title" remain.
            names += path.substr(7, path.size() - 12);
        }
        return names;
    }

    /// What happened since the last call.
    std::string TakeLog() {
        std::string text;
        // The exchange empties the log and the loop walks over the old lines, which live until it
        // ends.
        for (const std::string& line : std::exchange(world.Part<FlowLog>().lines, {}))
            text += (text.empty() ? "" : ", ") + line;
        return text;
    }
};

}  // namespace quib
