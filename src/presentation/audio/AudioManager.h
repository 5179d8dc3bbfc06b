#pragma once

#include <boost/describe/enum.hpp>
#include <string>
#include <vector>

#include "engine/events/Multicast.h"
#include "engine/sound/AudioSnapshot.h"
#include "presentation/audio/Sound.h"

namespace quib {

/// Controls the game's volume, from the player's settings and from temporary snapshots. For example, a menu
/// makes the music softer while it is open:
///
///     AudioManager::Instance()->TransitionToSnapshot(*this, menuSnapshot);
///     AudioManager::Instance()->ResetSnapshot(*this);
///
/// The latest request wins, as long as its owner exists.
class AudioManager : public Component {
public:
    static constexpr int order = -40;

    enum class VolumeChannel { None, Music, Effects, OST };
    BOOST_DESCRIBE_NESTED_ENUM(VolumeChannel, None, Music, Effects, OST)

    /// Never null: created if no scene contains one.
    static AudioManager* Instance();

    /// From 0 to 1.
    float GetVolume(VolumeChannel channel) const;
    void SetVolume(VolumeChannel channel, float volume);
    /// Used to save the player's settings, and by the menus that show them.
    Multicast<VolumeChannel, float> OnVolumeChanged;

    static constexpr float defaultTime = -1;

    /// The owner can be a component or anything else derived from Tracked.
    void TransitionToSnapshot(const Tracked& owner, AudioSnapshot* snapshot, float seconds = defaultTime);
    /// Without a snapshot, ends the owner's oldest request.
    void ResetSnapshot(const Tracked& owner, const AudioSnapshot* snapshot = nullptr,
                       float seconds = defaultTime);

    // For sounds that should outlive the caller.

    SoundSourceBase* PlayPermanentSound(SoundDef* sound, float volume = 1, float pitch = 1);
    void StopPermanentSound(const SoundDef* sound);

    // Convert between volumes and the mixer's decibels.

    static float LinearToDb(float linear);
    static float DbToLinear(float db);

protected:
    void OnEnabled() override;

private:
    struct SnapshotFrame {
        Ref<const Tracked> owner;
        std::string ownerName;
        Ref<AudioSnapshot> snapshot;
    };
    using Frames = std::vector<SnapshotFrame>;

    void UpdateMixer(VolumeChannel channel) const;
    Frames::iterator FindFrame(const Tracked& owner, const AudioSnapshot* snapshot);
    void UpdateSnapshot(float seconds);
    void SceneUnloaded(const std::string& path);

    Ref<AudioSnapshot> defaultSnapshot;
    float defaultSnapshotTransition = 0.5f;
    std::string musicVolumeParameter = "musicVolume";  // names of the mixer's parameters
    std::string effectVolumeParameter = "effectVolume";
    std::string ostVolumeParameter = "ostVolume";

    float volumes[3] = {1, 1, 1};
    Frames snapshotStack;  // the last one is active
    Ref<AudioSnapshot> currentSnapshot;

    BOOST_DESCRIBE_CLASS(AudioManager, (Component), (), (),
                         (defaultSnapshot, defaultSnapshotTransition, musicVolumeParameter,
                          effectVolumeParameter, ostVolumeParameter))
};

}  // namespace quib
