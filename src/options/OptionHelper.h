#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

/// For options that work through a component: it stands on one object, which stays for the whole game.
namespace quib::OptionHelper {

/// Moves it to the scene that is never unloaded.
void KeepForever(Object& object);

/// None if there is none and it isn't to be made.
Object* GetSingletonObject(bool create);

template <class T>
T* GetSingleton(bool create) {
    Object* object = GetSingletonObject(create);
    if (!object) return nullptr;
    if (T* component = object->Get<T>()) return component;
    return create ? &object->Add<T>() : nullptr;
}

}  // namespace quib::OptionHelper
