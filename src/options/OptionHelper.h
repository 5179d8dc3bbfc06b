#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

/// For options that need a component. All of them share one object, which exists for the whole game.
namespace quib::OptionHelper {

/// Moves the object to the scene that is never unloaded.
void MakePersistent(Object& object);

/// Null if missing and `create` is false.
Object* GetSingletonObject(bool create);

template <class T>
T* GetSingleton(bool create) {
    Object* object = GetSingletonObject(create);
    if (!object) return nullptr;
    if (T* component = object->Get<T>()) return component;
    return create ? &object->Add<T>() : nullptr;
}

}  // namespace quib::OptionHelper
