#include "spare/sound/SoundCollection.h"

#include <algorithm>

#include "options/Texts.h"
#include "presentation/audio/SoundPool.h"

namespace quib {

void SoundCollection::Refresh() {
    const std::vector<Known> before = sounds ? std::move(*sounds) : std::vector<Known>();
    sounds.emplace();
    if (!target) return;
    Gather(target->Owner());
    for (const Object* child : target->Owner().Children())
        Gather(*child);
    for (const Known& old : before)
        if (Known* known = Find(old.name); known && known->sound == old.sound) known->sources = old.sources;
}

void SoundCollection::Gather(const Object& object) {
    for (Component* component : object.Components()) {
        auto* sound = dynamic_cast<Sound*>(component);
        if (!sound || !sound->IsActiveAndEnabled() || sound->soundName.empty()) continue;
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
    Known* known = Find(name);
    SoundDef* sound = known && known->sound ? known->sound->sound.Get() : nullptr;
    if (!sound || !target || !target->Owner().IsActiveInTree()) return nullptr;
    auto playlist = sound->GetPlaylist();
    if (!playlist) return nullptr;
    if (sound->concurrency != SoundConcurrency::PlayMultiple && !known->sources.empty()) {
        if (sound->concurrency == SoundConcurrency::IgnoreLatter) return nullptr;
        Stop(*known);
    }
    SoundPool& pool = SoundPool::Current();
    SoundSourceBase& original = sound->sourceTemplate ? *sound->sourceTemplate : pool.DefaultTemplate();
    SoundSourceBase& source = pool.Get(original, target->Owner());
    source.Owner().SetName(std::string(name) + " playing on " + target->Owner().Name());
    if (!source.Play(*sound, std::move(playlist))) {
        pool.Return(source);
        return nullptr;
    }
    source.FinishedPlaying.Subscribe(this, &SoundCollection::SourceFinished);
    known->sources.push_back(&source);
    return &source;
}

void SoundCollection::Stop(const Known& known) {
    const auto sources = known.sources;
    for (const Ref<SoundSourceBase>& source : sources)
        if (source) source->Stop();
}

void SoundCollection::Stop(std::string_view name) {
    if (const Known* known = Find(name)) Stop(*known);
}

void SoundCollection::StopAll() {
    for (const std::string& name : AllSounds())
        Stop(name);
}

bool SoundCollection::IsPlaying(std::string_view name) {
    const Known* known = Find(name);
    return known && std::ranges::any_of(known->sources, [](const auto& source) { return bool(source); });
}

void SoundCollection::SourceFinished(SoundSourceBase* source, const FinishedPlayingArgs&) {
    for (Known& known : *sounds)
        std::erase(known.sources, source);
}

}  // namespace quib
