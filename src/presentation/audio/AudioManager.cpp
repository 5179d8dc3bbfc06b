/*
 * Sends the player's volumes to the Mixer and chooses which snapshot it shows. SetVolume stores a
 * volume and passes it through UpdateMixer in decibels. Snapshot requests form a stack:
 * TransitionToSnapshot and ResetSnapshot edit it, and UpdateSnapshot then shows the top one, or
 * the default if the stack is empty. UpdateSnapshot also runs when a scene is unloaded. The first
 * instance enabled stays in charge, and another one destroys itself.
 */
#include "presentation/audio/AudioManager.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "core/objects/InstanceOf.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"
#include "engine/sound/Mixer.h"
#include "presentation/audio/SoundPool.h"

namespace quib {

REGISTER_COMPONENT(AudioManager)

namespace {

constexpr float silence = -80;  // in decibels
constexpr float decibelsPerDecade = 33;

}  // namespace

AudioManager* AudioManager::Instance() {
    if (AudioManager* instance = InstanceOf<AudioManager>().Get()) return instance;
    // Won't be enabled if the world is shutting down.
    return &SoundPool::Current().Owner().Add<AudioManager>();
}

void AudioManager::OnEnabled() {
    Ref<AudioManager>& instance = InstanceOf<AudioManager>();
    if (instance && instance != this) return Destroy();
    instance = this;
    for (VolumeChannel channel : {VolumeChannel::Music, VolumeChannel::Effects, VolumeChannel::OST})
        UpdateMixer(channel);
    UpdateSnapshot(0);
    WhileEnabled(World::Current().scenes.OnUnloaded, &AudioManager::SceneUnloaded);
}

static int IndexOf(AudioManager::VolumeChannel channel) {
    // None is 0 and gives -1, which is rejected; Music, Effects and OST give 0, 1 and 2.
    const int index = int(channel) - 1;
    if (index < 0 || index > 2)
        throw std::invalid_argument("Invalid volume channel value: " + std::to_string(int(channel)));
    return index;
}

float AudioManager::GetVolume(VolumeChannel channel) const {
    return volumes[IndexOf(channel)];
}

void AudioManager::SetVolume(VolumeChannel channel, float volume) {
    volume = std::clamp(volume, 0.0f, 1.0f);
    if (std::exchange(volumes[IndexOf(channel)], volume) == volume) return;
    UpdateMixer(channel);
    OnVolumeChanged(channel, volume);
}

void AudioManager::UpdateMixer(VolumeChannel channel) const {
    // In the order of IndexOf: music, effects, OST.
    const std::string* parameters[] = {&musicVolumeParameter, &effectVolumeParameter, &ostVolumeParameter};
    World::Current().Part<Mixer>().SetParameter(*parameters[IndexOf(channel)],
                                                LinearToDb(GetVolume(channel)));
}

float AudioManager::LinearToDb(float linear) {
    // A volume of 0.1 gives -33 dB and 0.5 about -9.9. For 0 the logarithm is minus infinity,
    // which max raises to -80.
    return std::max(silence, decibelsPerDecade * std::log10(std::clamp(linear, 0.0f, 1.0f)));
}

float AudioManager::DbToLinear(float db) {
    return db <= silence ? 0 : std::pow(10.0f, std::min(db, 0.0f) / decibelsPerDecade);
}

void AudioManager::TransitionToSnapshot(const Tracked& owner, AudioSnapshot* snapshot, float seconds) {
    if (!Check(snapshot, "AudioManager: there is no snapshot to show")) return;
    // A repeated request moves to the top instead of being added twice, so one reset is enough to
    // end it.
    if (const auto known = FindFrame(owner, snapshot); known != snapshotStack.end())
        snapshotStack.erase(known);
    const auto* component = dynamic_cast<const Component*>(&owner);
    // The name is copied now, for the warning once the owner no longer exists.
    snapshotStack.push_back({&owner, component ? component->Owner().Name() : "", snapshot});
    UpdateSnapshot(seconds);
}

void AudioManager::ResetSnapshot(const Tracked& owner, const AudioSnapshot* snapshot, float seconds) {
    const auto frame = FindFrame(owner, snapshot);
    if (frame == snapshotStack.end()) return;
    // Must be found out before erasing, which invalidates `frame`. Below the top, the visible
    // snapshot normally stays, so the caller's time doesn't apply.
    const bool isOnTop = std::next(frame) == snapshotStack.end();
    snapshotStack.erase(frame);
    UpdateSnapshot(isOnTop ? seconds : defaultTime);
}

AudioManager::Frames::iterator AudioManager::FindFrame(const Tracked& owner, const AudioSnapshot* snapshot) {
    return std::ranges::find_if(snapshotStack, [&](const SnapshotFrame& frame) {
        return frame.owner == &owner && (!snapshot || frame.snapshot == snapshot);
    });
}

void AudioManager::UpdateSnapshot(float seconds) {
    // Only the top is checked. A frame further down whose owner is gone stays until it comes to
    // the top.
    while (!snapshotStack.empty() && !snapshotStack.back().owner) {
        const SnapshotFrame& frame = snapshotStack.back();
        LogWarning(
            "AudioManager: Owner '{0}' of snapshot '{1}' has been destroyed without reseting the snapshot",
            frame.ownerName, frame.snapshot->Name());
        snapshotStack.pop_back();
    }
    const Ref<AudioSnapshot> shown = snapshotStack.empty() ? defaultSnapshot : snapshotStack.back().snapshot;
    if (std::exchange(currentSnapshot, shown) == shown) return;
    // A negative time, such as `defaultTime`, selects the configured transition, while 0 is passed
    // on as it is.
    World::Current().Part<Mixer>().Show(shown.Get(), seconds < 0 ? defaultSnapshotTransition : seconds);
}

/// The owner of a snapshot may have been unloaded.
void AudioManager::SceneUnloaded(const std::string&) {
    UpdateSnapshot(defaultTime);
}

SoundSourceBase* AudioManager::PlayPermanentSound(SoundDef* sound, float volume, float pitch) {
    return Sound::Play(*this, sound, volume, pitch);
}

void AudioManager::StopPermanentSound(const SoundDef* sound) {
    // Has to name the same owner as PlayPermanentSound.
    Sound::Stop(*this, sound);
}

}  // namespace quib
