#pragma once

#include "core/Engine.h"
#include "engine/frame/World.h"
#include "engine/references/Ref.h"

namespace quib {

/// Where a class of which the game has one component keeps it. Others ask the class:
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
