/*
 * Finds or creates the one object that options share, and moves objects to the root of the first
 * loaded scene.
 */
#include "options/OptionHelper.h"

#include "engine/frame/World.h"
#include "engine/scenes/Scenes.h"

namespace quib::OptionHelper {

void MakePersistent(Object& object) {
    Scenes& scenes = World::Current().scenes;
    object.SetParent(nullptr, KeepPlace::InWorld);
    scenes.Move(object, *scenes.Loaded().front());
}

Object* GetSingletonObject(bool create) {
    static constexpr const char* name = "_Vestrel";
    Object* object = World::Current().scenes.FindObject(name);
    // Later calls find the object by its name, so it must not be renamed.
    if (!object && create) {
        object = &Object::Create(name);
        MakePersistent(*object);
    }
    return object;
}

}  // namespace quib::OptionHelper
