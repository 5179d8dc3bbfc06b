#pragma once

#include "engine/data/Asset.h"
#include "game/save/GameSave.h"

namespace quib {

/// A prepared saved game, for testing later parts of the game.
class GameSaveTemplate : public Asset {
public:
    GameSave save;
    bool isCurrentSave = false;

private:
    BOOST_DESCRIBE_CLASS(GameSaveTemplate, (Asset), (save, isCurrentSave), (), ())
};

}  // namespace quib
