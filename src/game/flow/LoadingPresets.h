#pragma once

#include "game/catalog/LoadSettings.h"

namespace quib {

/// The load settings that the game knows by name.
class LoadingPresets {
public:
    /// None for Default: those of the loading screen count then.
    const LoadSettings* Find(LoadingPreset preset) const;

private:
    LoadSettings plainLoading;
    LoadSettings battleLoading;
    LoadSettings battleMenuLoading;
    LoadSettings endChapterLoading;
    LoadSettings comicToBattle;
    LoadSettings roomLoading;
    LoadSettings shojiLoading;
    LoadSettings stairsLoading;
    LoadSettings spaceShipLoading;
    LoadSettings battlePlainLoading;

    BOOST_DESCRIBE_CLASS(LoadingPresets, (), (), (),
                         (plainLoading, battleLoading, battleMenuLoading, endChapterLoading, comicToBattle,
                          roomLoading, shojiLoading, stairsLoading, spaceShipLoading, battlePlainLoading))
};

}  // namespace quib
