#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/references/Ref.h"

namespace quib {

class SoundDef;

/// The animation on the loading screen.
enum class LoadAnimation { None = 0, Space = 1, House = 2, Battle = 3, WayToLevel = 4 };
BOOST_DESCRIBE_ENUM(LoadAnimation, None, Space, House, Battle, WayToLevel)

/// Settings of the loading screen for one load. All times are in seconds.
struct LoadSettings {
    float fadeInDelay = 0;
    float fadeIn = 0;
    float fadeOut = 0;
    float contentFadeIn = 0;   // for the animation, once the screen is opaque; 0 shows it at once
    float contentFadeOut = 0;  // before the screen itself fades; 0 skips it
    float minLoadDuration = 0;
    LoadAnimation animation = LoadAnimation::None;
    Color backgroundColor = {0, 0, 0, 0};
    Ref<SoundDef> sound{};  // played when the screen appears
};
BOOST_DESCRIBE_STRUCT(LoadSettings, (),
                      (fadeInDelay, fadeIn, fadeOut, contentFadeIn, contentFadeOut, minLoadDuration,
                       animation, backgroundColor, sound))

/// Named settings, kept by the game manager. Default uses those of the loading screen.
enum class LoadingPreset {
    Default = 0,
    Plain = 1,
    Battle = 2,
    BattleMenu = 3,
    EndChapter = 4,
    ComicToBattle = 5,
    RoomWithDoor = 6,
    RoomWithShoji = 7,
    RoomWithStairs = 8,
    SpaceShip = 9,
    BattlePlain = 10
};
BOOST_DESCRIBE_ENUM(LoadingPreset, Default, Plain, Battle, BattleMenu, EndChapter, ComicToBattle,
                    RoomWithDoor, RoomWithShoji, RoomWithStairs, SpaceShip, BattlePlain)

}  // namespace quib
