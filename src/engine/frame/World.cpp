/*
 * Sets up, runs and takes down the whole game. Fixed parts sit in one Parts block that the public
 * references point into; others join through FindPart and KeepPart when first asked for. RunFrame
 * calls hooks and routines in one set order, and `current` makes the world reachable from
 * anywhere.
 */
#include "engine/frame/World.h"

#include <algorithm>
#include <memory>
#include <stdexcept>
#include <vector>

#include "engine/basics/Random.h"
#include "engine/basics/Time.h"
#include "engine/data/Assets.h"
#include "engine/frame/Raise.h"
#include "engine/frame/Tasks.h"
#include "engine/objects/Lifecycle.h"
#include "engine/routines/RoutineScheduler.h"
#include "engine/scenes/Scenes.h"

namespace engine {

struct World::Parts {
    Time time;
    Random random;
    Assets assets;
    Scenes scenes;
    Tasks tasks;
    // Built from time, so time must be declared above it.
    RoutineScheduler routines{time};
    Lifecycle lifecycle;
    std::vector<WorldPart*> others;                   // by number
    std::vector<std::unique_ptr<WorldPart>> inOrder;  // in order of completion: needed parts live longer
};

static World* current = nullptr;

World::World()
    : parts(new Parts),
      time(parts->time),
      random(parts->random),
      assets(parts->assets),
      scenes(parts->scenes),
      tasks(parts->tasks),
      routines(parts->routines),
      lifecycle(parts->lifecycle) {
    if (current) throw std::logic_error("there is a world already");
    current = this;
}

// Objects go before the parts they may use. `current` stays set until the end, so destructors can
// still call World::Current().
World::~World() {
    scenes.DestroyAll();
    assets.DestroyAll();
    Destroyable::FreeUnreferenced();
    // A part that another one's constructor asked for was kept earlier, so going from the back
    // destroys it later. Clearing the slot keeps FindPart from returning a dead part.
    while (!parts->inOrder.empty()) {
        std::unique_ptr<WorldPart> last = std::move(parts->inOrder.back());
        parts->inOrder.pop_back();
        std::replace(parts->others.begin(), parts->others.end(), last.get(),
                     static_cast<WorldPart*>(nullptr));
    }
    delete parts;
    current = nullptr;
}

World& World::Current() {
    return *current;
}

// Numbers outlive a world: a new one may be asked for number 5 while its list is empty. FindPart
// then returns null, and KeepPart resizes the list to 6.
int World::NumberPart() {
    static int count = 0;
    return count++;
}

WorldPart* World::FindPart(int number) const {
    return number < int(parts->others.size()) ? parts->others[number] : nullptr;
}

void World::KeepPart(int number, WorldPart* part) {
    if (number >= int(parts->others.size())) parts->others.resize(number + 1);
    parts->others[number] = part;
    parts->inOrder.emplace_back(part);
}

void World::RunFrame(double seconds) {
    time.StartFrame(seconds);
    scenes.ContinueOperations();
    tasks.Finish();
    Raise(OnReadDevices, "OnReadDevices");
    Raise(OnUiEvents, "OnUiEvents");
    while (time.StartStep()) {
        lifecycle.RunSteps();
        Raise(OnStep, "OnStep");
        routines.RunPhase(RoutinePhase::Step);
    }
    Raise(OnOverlaps, "OnOverlaps");
    lifecycle.RunFrames();
    Raise(OnFrame, "OnFrame");
    routines.RunPhase(RoutinePhase::Frame);
    Raise(OnPlayClips, "OnPlayClips");
    lifecycle.RunLateFrames();
    Raise(OnLateFrame, "OnLateFrame");
    Raise(OnBeforeDraw, "OnBeforeDraw");
    Raise(OnDraw, "OnDraw");
    routines.RunPhase(RoutinePhase::EndOfFrame);
    Destroyable::DestroyPending();
    Destroyable::FreeUnreferenced();
    Raise(OnFrameOver, "OnFrameOver");
}

// Runs in the forked copy, which has only the thread that called fork, so the task threads must be
// given up before its first frame.
void World::BecomeRehearsal() {
    isRehearsal = true;
    time.SetRealClock(nullptr);
    tasks.LoseThreads();
}

}  // namespace engine
