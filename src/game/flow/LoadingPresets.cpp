/*
 * Maps a preset to one of the object's own fields and hands out a pointer to it, which is valid
 * only as long as the object lives.
 */
#include "game/flow/LoadingPresets.h"

#include "engine/log/Log.h"

namespace quib {

const LoadSettings* LoadingPresets::Find(LoadingPreset preset) const {
    switch (preset) {
        case LoadingPreset::Default: return nullptr;
        case LoadingPreset::Plain: return &plainLoading;
        case LoadingPreset::Battle: return &battleLoading;
        case LoadingPreset::BattleMenu: return &battleMenuLoading;
        case LoadingPreset::EndChapter: return &endChapterLoading;
        case LoadingPreset::ComicToBattle: return &comicToBattle;
        case LoadingPreset::RoomWithDoor: return &roomLoading;
        case LoadingPreset::RoomWithShoji: return &shojiLoading;
        case LoadingPreset::RoomWithStairs: return &stairsLoading;
        case LoadingPreset::SpaceShip: return &spaceShipLoading;
        case LoadingPreset::BattlePlain: return &battlePlainLoading;
    }
    // Only values outside the cases above get here. The caller sees the same null as for Default,
    // so the log alone tells the two apart.
    LogWarning("No LoadSettings defined for preset {0}", preset);
    return nullptr;
}

}  // namespace quib
