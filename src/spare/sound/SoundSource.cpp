/*
 * Plays random clips with sources that are reused per template. Sound::Play takes an idle source
 * or a new instance and starts it; OnFrame notices the end, and Complete tells the listeners and
 * returns the source. The stored copy of the sound marks a source as busy and names the pool it
 * goes back to.
 */
#include "spare/sound/SoundSource.h"

#include <glm/gtc/quaternion.hpp>
#include <map>

#include "core/objects/Containers.h"
#include "core/random/Picks.h"
#include "engine/data/Describe.h"

namespace quib::Core {

REGISTER_COMPONENT(SoundSource)

namespace {

struct Pools : WorldPart {
    /// For sounds without a template.
    SoundSource& Template(const Ref<SoundSource>& original) {
        if (original) return *original;
        if (!dummy) {
            Object& object = Object::Create("SoundSource", &Containers::Instantiated());
            // Stays inactive because it only serves as a model. GetSource activates the instance
            // it hands out.
            object.SetActive(false);
            object.Add<AudioOutput>();
            dummy = &object.Add<SoundSource>();
        }
        return *dummy;
    }

    Ref<SoundSource> dummy;
    std::map<uint64_t, std::vector<Ref<SoundSource>>> idle;  // keyed by template; longest unused first
};

Pools& AllPools() {
    return World::Current().Part<Pools>();
}

}  // namespace

SoundSource* Sound::Play(Object* parent, glm::vec3 offset, bool loop) const {
    if (clips.empty()) return nullptr;
    SoundSource& source = SoundSource::GetSource(sourceTemplate);
    source.Play(*this, parent, offset, loop);
    return &source;
}

SoundSource& SoundSource::GetSource(const Ref<SoundSource>& original) {
    SoundSource& from = AllPools().Template(original);
    // The key comes from the resolved template, so all sounds without one share the sources of the
    // dummy.
    auto& idle = AllPools().idle[from.Id().Key()];
    // An idle source remains under its last parent and can be destroyed with it, which leaves a
    // null entry.
    std::erase(idle, nullptr);
    Ref<SoundSource> source;
    if (idle.empty()) {
        source = &Containers::CreateInstance(from);
    } else {
        source = idle.front();
        idle.erase(idle.begin());
    }
    source->Owner().SetActive(true);
    return *source;
}

void SoundSource::ReturnSource(const Ref<SoundSource>& original, SoundSource& instance) {
    instance.Owner().SetActive(false);
    AllPools().idle[AllPools().Template(original).Id().Key()].push_back(&instance);
}

void SoundSource::Play(const Sound& played, Object* parent, glm::vec3 offset, bool loop) {
    engine::Random& random = World::Current().random;
    if (parent) Owner().SetParent(parent);
    Owner().transform.SetLocalPosition(offset);
    Owner().transform.SetLocalRotation(glm::quat(1, 0, 0, 0));
    // Stored before the check for an output: without one, OnFrame can still complete the sound and
    // return the source. As a copy, it doesn't depend on the caller's sound.
    sound = played;
    if (!source) return;
    source->SetGroup(played.group);
    // A volume of 0.8 with a random part of 0.1 gives 0.7 to 0.9. The pitch varies in the same
    // way.
    source->SetVolume(played.volume + random.Range(-played.randomVolume, played.randomVolume));
    source->SetPitch(played.pitch + random.Range(-played.randomPitch, played.randomPitch));
    source->SetLoop(loop);
    source->SetClip(RandomElement(played.clips));
    source->Play();
}

void SoundSource::Stop() {
    if (!source) return;
    source->Stop();
    // A looping sound completes at once. Others are left to OnFrame, which sees that the output
    // has stopped.
    if (source->Loops()) Complete();
}

void SoundSource::OnFrame() {
    if (!source || !source->IsPlaying()) Complete();
}

void SoundSource::Complete() {
    // Stop and OnFrame can both get here for the same sound. Without this check the source would
    // be put into the pool twice, and two sounds could share it.
    if (!sound) return;
    // Called before the reset, so listeners can still read CurrentSound.
    OnComplete(*this);
    const Ref<SoundSource> original = sound->sourceTemplate;
    sound.reset();
    ReturnSource(original, *this);
}

}  // namespace quib::Core
