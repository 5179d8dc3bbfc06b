#pragma once

#include "engine/events/Multicast.h"

namespace engine {

class Assets;
class Lifecycle;
class Random;
class RoutineScheduler;
class Scenes;
class Tasks;
class Time;

/// Something that a running game has one of, but that isn't worth a name in World: the mixer, the devices,
/// the tweens, a registry. It is created when it is first used, and destroyed with the world, after all
/// objects:
///
///     class Mixer : public WorldPart { ... };
///     World::Current().Part<Mixer>().SetVolume(...);
///
/// So nothing static has to be reset between two tests. Its constructor may subscribe to the world's events
/// and ask for other parts.
class WorldPart : public Tracked {};

/// Everything that a running game consists of. There is one world at a time; each test creates its own.
/// Include the header of the part you use.
class World {
    struct Parts;
    Parts* parts;  // behind a pointer: this header is everywhere, and theirs are heavy

public:
    World();
    ~World();
    World(const World&) = delete;

    static World& Current();

    /// `seconds` is the time since the last frame.
    void RunFrame(double seconds);

    template <class T>
    T& Part() {
        static const int number = NumberPart();
        if (WorldPart* part = FindPart(number)) return static_cast<T&>(*part);
        T* made = new T;
        KeepPart(number, made);
        return *made;
    }

    Time& time;
    Random& random;
    Assets& assets;
    Scenes& scenes;
    Tasks& tasks;
    RoutineScheduler& routines;
    Lifecycle& lifecycle;

    // Where devices, UI, clips and drawing hook in, in the order of a frame.
    Multicast<> OnReadDevices;
    Multicast<> OnUiEvents;
    Multicast<> OnStep;        // after the step hooks of all components
    Multicast<> OnOverlaps;    // once, after all steps
    Multicast<> OnFrame;       // after the frame hooks, before the routines
    Multicast<> OnPlayClips;   // after the routines
    Multicast<> OnLateFrame;   // after the late hooks
    Multicast<> OnBeforeDraw;  // for what both the rules and drawing read, such as the light
    Multicast<> OnDraw;        // must not change anything in play
    Multicast<> OnFrameOver;   // none of its code is running any more

    /// Whether this world is a copy without picture or sound.
    bool IsRehearsal() const { return isRehearsal; }
    /// For Rehearsal.
    void BecomeRehearsal();

private:
    static int NumberPart();
    WorldPart* FindPart(int number) const;
    void KeepPart(int number, WorldPart* part);

    bool isRehearsal = false;
};

}  // namespace engine
