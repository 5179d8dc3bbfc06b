/*
 * Lends sound sources to targets and takes them back. Get reuses an idle source of the same
 * template or makes a new one, and puts it under the target. After its play the source is queued
 * by Return, and the next OnFrame turns it off and keeps it under the pool's object.
 */
#include "presentation/audio/SoundPool.h"

#include <algorithm>

#include "core/objects/Containers.h"
#include "core/objects/InstanceOf.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/scenes/Scenes.h"
#include "presentation/audio/SoundSourceBasic.h"

namespace quib {

REGISTER_COMPONENT(SoundPool)

SoundPool& SoundPool::Current() {
    // This refers to the shared slot, so a pool found or created below is remembered.
    Ref<SoundPool>& pool = InstanceOf<SoundPool>();
    Scenes& scenes = World::Current().scenes;
    if (!pool) pool = scenes.FindFirst<SoundPool>();
    if (!pool) {
        Object& object = Object::Create("SoundPool");
        scenes.Move(object, *scenes.Loaded().front());
        pool = &object.Add<SoundPool>();
    }
    return *pool;
}

SoundSourceBase& SoundPool::DefaultTemplate() {
    if (!defaultTemplate) {
        Object& object = Object::Create("Default Template", &Owner());
        object.SetActive(false);
        defaultTemplate = &object.Add<SoundSourceBasic>();
    }
    return *defaultTemplate;
}

SoundSourceBase& SoundPool::Get(SoundSourceBase& original, Object& parent) {
    // Idle sources can be destroyed too, and the search below reads a member of each.
    std::erase(idle, nullptr);
    auto found = std::ranges::find(idle, &original, [](const auto& source) { return source->original; });
    Ref<SoundSourceBase> source;
    if (found != idle.end()) {
        source = *found;
        idle.erase(found);
        source->Owner().SetParent(&parent);
    } else {
        source = &Containers::CreateInstance(original, &parent);
        source->original = &original;
        source->pool = this;
    }
    // Sound::Play may have moved the source during an earlier use.
    Reset(source->Owner().transform);
    source->Owner().SetName("SoundSource on " + parent.Name());
    source->Owner().SetActive(true);
    return *source;
}

void SoundPool::Return(SoundSourceBase& source) {
    returned.push_back(&source);
}

/// Returned sources are put away here, because they return in the middle of their own calls.
void SoundPool::OnFrame() {
    // The list is emptied first, so that a source returned during the loop waits for the next
    // frame. A source returned twice must enter the idle list once, or two sounds could get it.
    for (const Ref<SoundSourceBase>& source : std::exchange(returned, {})) {
        // Some were destroyed with their object, and others are already playing again.
        if (!source || !source->IsEnabled() || source->IsPlaying() ||
            std::ranges::find(idle, source) != idle.end())
            continue;
        source->Owner().SetActive(false);
        source->Owner().SetParent(&Owner());
        idle.push_back(source);
    }
}

}  // namespace quib
