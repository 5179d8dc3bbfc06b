#pragma once

#include "engine/FileTest.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/RoomAsset.h"
#include "game/catalog/UnlockableItem.h"

namespace quib {

/// A test whose game has chapters, levels and rooms.
class GameTest : public FileTest {
protected:
    /// Opens a game with these fields in its GameSettings.
    GameSettings& Open(const std::string& fields, GameMode mode = GameMode::Retail) {
        Write("settings.json", "{\"class\": \"GameSettings\", " + fields + "}");
        auto* settings = Assets::Get<GameSettings>("settings.json");
        if (!settings) throw std::runtime_error("the test's game can't be read: " + TakeErrors());
        Catalog::Current().Open(settings, mode);
        return *settings;
    }

    BattleChapter& Chapter(size_t index) { return *Catalog::Current().Settings()->chapters.at(index); }
    BattleLevel& Level(size_t chapter, size_t index) { return *Chapter(chapter).levels.at(index); }
};

}  // namespace quib
