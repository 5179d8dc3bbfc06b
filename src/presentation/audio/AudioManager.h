#pragma once

#include <boost/describe/enum.hpp>
#include <string>
#include <vector>

#include "engine/events/Multicast.h"
#include "engine/sound/AudioSnapshot.h"
#include "presentation/audio/Sound.h"

namespace quib {

/// How loud the game is: by the player's volumes, and by what goes on at the moment. A menu asks for softer
/// music while it is open, and takes that back:
///
///     AudioManager::Instance().TransitionToSnapshot(*this, menuSnapshot);
///     AudioManager::Instance().ResetSnapshot(*this);
///
/// The latest request counts, as long as its owner lives.
class AudioManager : public Component {
public:
    static constexpr int order = -40;

    enum class VolumeChannel { None, Music, Effects, OST };
    BOOST_DESCRIBE_NESTED_ENUM(VolumeChannel, None, Music, Effects, OST)

    /// The one of the game. Where no scene has one, it is made.
    static AudioManager& Instance();

    /// From 0 to 1.
    float GetVolume(VolumeChannel channel) const;
    void SetVolume(VolumeChannel channel, float volume);
    /// For the player's settings, and for the menus that show them.
    Multicast<VolumeChannel, float> OnVolumeChanged;

    static constexpr float defaultTime = -1;

    /// An owner is a component, or anything else that is Tracked.
    void TransitionToSnapshot(const Tracked& owner, AudioSnapshot* snapshot, float seconds = defaultTime);
    /// Without a snapshot it takes back the owner's oldest request.
    void ResetSnapshot(const Tracked& owner, const AudioSnapshot* snapshot = nullptr,
                       float seconds = defaultTime);

    // For sounds that outlast the caller.

    SoundSourceBase* PlayPermanentSound(SoundDef* sound, float volume = 1, float pitch = 1);
    void StopPermanentSound(const SoundDef* sound);

    // The mixer's measure of volumes.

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

    void TellMixer(VolumeChannel channel) const;
    Frames::iterator FindFrame(const Tracked& owner, const AudioSnapshot* snapshot);
    void UpdateSnapshot(float seconds);
    void SceneUnloaded(const std::string& path);

    Ref<AudioSnapshot> defaultSnapshot;
    float defaultSnapshotTransition = 0.5f;
    std::string musicVolumeParameter = "musicVolume";  // of the mixer's groups
    std::string effectVolumeParameter = "effectVolume";
    std::string ostVolumeParameter = "ostVolume";

    float volumes[3] = {1, 1, 1};
    Frames snapshotStack;  // the last one is heard
    Ref<AudioSnapshot> currentSnapshot;

    BOOST_DESCRIBE_CLASS(AudioManager, (Component), (), (),
                         (defaultSnapshot, defaultSnapshotTransition, musicVolumeParameter,
                          effectVolumeParameter, ostVolumeParameter))
};

}  // namespace quib
