#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "engine/events/Multicast.h"
#include "engine/fields/Owned.h"
#include "engine/objects/Component.h"

namespace engine {

class Timeline;

/// Something that happens on a timeline, from one time to another. Without an end it happens once, and its
/// effect stays. Derive from it for more kinds; the existing ones are in TimelineTracks.h.
class TimelineTrack {
public:
    virtual ~TimelineTrack() = default;

    float from = 0;  // in seconds
    float to = 0;    // 0: no end

    bool HasEnd() const { return to > from; }
    /// The time after which nothing more happens.
    virtual double LastTime() const { return HasEnd() ? to : from; }

protected:
    friend class Timeline;

    /// Called on all tracks before the timeline starts.
    virtual void Prepare(Timeline&) {}
    virtual void Start(Timeline&) {}
    /// Called each frame until the end, and then once with the whole length.
    virtual void Show(double /*seconds since its start*/) {}
    /// Called at the end, even if the timeline is stopped before. Not for tracks without an end.
    virtual void Stop() {}

private:
    void Advance(Timeline& timeline, double time);

    enum class Phase { Waiting, Playing, Over };
    Phase phase = Phase::Waiting;

    BOOST_DESCRIBE_CLASS(TimelineTrack, (), (from, to), (), ())
};

/// Plays a sequence of tracks: a splash, the credits.
///
///     {"class": "Timeline", "tracks": [
///         {"class": "ActiveTrack", "object": "Splash/Logo", "from": 0.5, "to": 2.5},
///         {"class": "ClipTrack", "animator": "Splash/Quib", "clip": "figures/quib/cheer.clip", "from": 1}]}
class Timeline : public Component {
public:
    /// Starts from the beginning, unless it is already playing. Whatever happens at time 0 has happened on
    /// return.
    void Play();
    void Stop();
    bool IsPlaying() const { return isPlaying; }

    double Time() const { return isPlaying ? Now() - startedAt : 0; }
    /// By then all tracks are over.
    double Length() const;

    /// Fires when the timeline has ended or was stopped. Disabling it ends it silently: otherwise a listener
    /// that loads the next scene would do so when this scene is unloaded.
    Multicast<> OnStopped;

    bool playsWhenEnabled = true;
    bool ignoresTimeScale = false;
    float seconds = 0;  // 0: as long as its tracks
    std::vector<Owned<TimelineTrack>> tracks;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override { StopTracks(); }

private:
    double Now() const;
    void ShowTracks();
    void StopTracks();

    bool isPlaying = false;
    double startedAt = 0;

    BOOST_DESCRIBE_CLASS(Timeline, (Component), (playsWhenEnabled, ignoresTimeScale, seconds, tracks), (), ())
};

}  // namespace engine
