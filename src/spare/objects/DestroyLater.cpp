/*
 * Announces an object's end at once and queues it with a due time. A world part goes through the
 * queue on each late frame and destroys what is due.
 */
#include "spare/objects/DestroyLater.h"

#include <vector>

#include "core/objects/ObjectExtensions.h"
#include "engine/basics/Time.h"
#include "engine/frame/World.h"

namespace quib {
namespace {

class LateDestruction : public WorldPart {
public:
    LateDestruction() { World::Current().OnLateFrame.Subscribe(this, &LateDestruction::Look); }

    struct Doomed {
        Ref<Object> object;
        double at;
    };
    std::vector<Doomed> all;

private:
    void Look() {
        std::erase_if(all, [now = World::Current().time.Exact(Clock::Scaled)](const Doomed& one) {
            const bool isOver = now > one.at - Time::tolerance;
            // An entry whose object is already gone is dropped without a call.
            if (isOver && one.object) one.object->Destroy();
            return isOver;
        });
    }
};

}  // namespace

void DestroyWithWarning(Object& object, float delay) {
    AnnounceEnd(object);
    World& world = World::Current();
    // Stores an absolute time: called at 12.0 with a delay of 0.5, the object is due at 12.5.
    world.Part<LateDestruction>().all.push_back({&object, world.time.Exact(Clock::Scaled) + delay});
}

}  // namespace quib
