#pragma once

#include "core/Engine.h"
#include "engine/frame/World.h"
#include "engine/references/Ref.h"

namespace quib {

/// Holds the component of a class that the game has only one of. Other code asks the class:
///
///     GameManager* GameManager::Instance() { return InstanceOf<GameManager>().Get(); }
template <class T>
Ref<T>& InstanceOf() {
    struct Known : WorldPart {
        Ref<T> instance;
    };
    return World::Current().Part<Known>().instance;
}

}  // namespace quib
