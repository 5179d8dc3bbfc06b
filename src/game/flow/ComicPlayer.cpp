/*
 * Hands a comic to the first comic player in the loaded scenes; without a comic or a player the
 * handle is empty.
 */
#include "game/flow/ComicPlayer.h"

#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "engine/scenes/Scenes.h"

namespace quib {

RoutineHandle PlayComic(Ref<Object> comic, ComicPlayer::After after) {
    auto* comics = comic ? World::Current().scenes.FindFirst<ComicPlayer>() : nullptr;
    return comics ? comics->Play(comic, after) : RoutineHandle();
}

}  // namespace quib
