/*
 * Looks up an object's sounds by name, plays them with sources from the pool and remembers what is
 * playing. The first lookup fills the list of names, which then stays until Refresh. Play adds an
 * entry to `playing` and the source's FinishedPlaying removes it, so concurrency and stopping both
 * depend on that event.
 */
#include "spare/sound/SoundCollection.h"

#include <algorithm>

#include "options/Texts.h"
#include "presentation/audio/SoundPool.h"

namespace quib {

void SoundCollection::Refresh() {
    // The list must exist before Gather runs: Gather calls Find, which would call Refresh again
    // without end. If the target is gone, the list stays empty.
    sounds.emplace();
    if (!target) return;
    Gather(target->Owner());
    for (const Object* child : target->Owner().Children())
        Gather(*child);
}

void SoundCollection::Gather(const Object& object) {
    for (Component* component : object.Components()) {
        auto* sound = dynamic_cast<Sound*>(component);
        if (!sound || !sound->IsActiveAndEnabled() || sound->soundName.empty()) continue;
        // A later sound replaces an earlier one of the same name, so a child's wins over the
        // owner's. The entry keeps the spelling that was found first.
        if (Known* known = Find(sound->soundName))
            known->sound = sound;
        else
            sounds->push_back({sound->soundName, sound});
    }
}

SoundCollection::Known* SoundCollection::Find(std::string_view name) {
    if (!sounds) Refresh();
    const auto found =
        std::ranges::find_if(*sounds, [&](const Known& known) { return EqualsIgnoreCase(known.name, name); });
    return found == sounds->end() ? nullptr : &*found;
}

Sound* SoundCollection::GetSound(std::string_view name) {
    const Known* known = Find(name);
    return known ? known->sound.Get() : nullptr;
}

std::vector<std::string> SoundCollection::AllSounds() {
    if (!sounds) Refresh();
    std::vector<std::string> names;
    for (const Known& known : *sounds)
        names.push_back(known.name);
    return names;
}

SoundSourceBase* SoundCollection::Play(std::string_view name) {
    const Known* known = Find(name);
    SoundDef* sound = known && known->sound ? known->sound->sound.Get() : nullptr;
    if (!sound || !target || !target->Owner().IsActiveInTree()) return nullptr;
    auto playlist = sound->GetPlaylist();
    if (!playlist) return nullptr;
    // This compares the component, not the name. A sound that took over a name in a Refresh isn't
    // held back by its predecessor.
    if (sound->concurrency != SoundConcurrency::PlayMultiple && IsPlaying(known->sound)) {
        if (sound->concurrency == SoundConcurrency::IgnoreLatter) return nullptr;
        Stop(known->sound);
    }
    SoundPool& pool = SoundPool::Current();
    SoundSourceBase& original = sound->sourceTemplate ? *sound->sourceTemplate : pool.DefaultTemplate();
    SoundSourceBase& source = pool.Get(original, target->Owner());
    source.Owner().SetName(std::string(name) + " playing on " + target->Owner().Name());
    // A source that doesn't start goes back before it is subscribed or listed, so no entry is left
    // that would never finish.
    if (!source.Play(*sound, std::move(playlist))) {
        pool.Return(source);
        return nullptr;
    }
    source.FinishedPlaying.Subscribe(this, &SoundCollection::SourceFinished);
    playing.push_back({known->sound, &source});
    return &source;
}

bool SoundCollection::IsPlaying(const Ref<Sound>& sound) const {
    return std::ranges::find(playing, sound, &Playing::sound) != playing.end();
}

void SoundCollection::Stop(const Ref<Sound>& sound) {
    // Walks a copy, since stopping a source can lead to SourceFinished, which erases from
    // `playing`.
    for (const Playing& one : std::vector(playing))
        if (one.sound == sound && one.source) one.source->Stop();
}

void SoundCollection::Stop(std::string_view name) {
    if (const Known* known = Find(name)) Stop(known->sound);
}

void SoundCollection::StopAll() {
    for (const Playing& one : std::vector(playing))
        if (one.source) one.source->Stop();
}

bool SoundCollection::IsPlaying(std::string_view name) {
    const Known* known = Find(name);
    return known && IsPlaying(known->sound);
}

void SoundCollection::SourceFinished(SoundSourceBase* source, const FinishedPlayingArgs&) {
    std::erase_if(playing, [&](const Playing& one) { return one.source == source; });
}

}  // namespace quib
