#pragma once

#include "engine/data/Asset.h"
#include "game/catalog/Catalog.h"

namespace engine {
class Sprite;
}

namespace quib {

class SoundDef;

/// Something the player can find and keep.
class UnlockableItem : public Asset {
public:
    std::string identifier;  // used in saved games
    GameMode includeInModes = GameMode::All;

    bool IsIncluded() const { return Catalog::Includes(includeInModes); }

private:
    BOOST_DESCRIBE_CLASS(UnlockableItem, (Asset), (identifier, includeInModes), (), ())
};

/// A sticker on the bingo card.
class BingoItem : public UnlockableItem {
public:
    Ref<Sprite> picture;

private:
    BOOST_DESCRIBE_CLASS(BingoItem, (UnlockableItem), (picture), (), ())
};

/// A piece of the soundtrack, found in a chest.
class OSTItem : public UnlockableItem {
public:
    Ref<SoundDef> soundDef;

private:
    BOOST_DESCRIBE_CLASS(OSTItem, (UnlockableItem), (soundDef), (), ())
};

}  // namespace quib
