#include "engine/references/Destroyable.h"

#include <vector>

#include "engine/references/Ref.h"

namespace engine {

static std::vector<Ref<Destroyable>> toDestroy;
static std::vector<const Destroyable*> unreferenced;

void Destroyable::Destroy() {
    toDestroy.push_back(this);
}

void Destroyable::DestroyPending() {
    // Their last hooks may destroy others, which follow in the same loop.
    for (size_t i = 0; i < toDestroy.size(); ++i)
        if (Destroyable* object = toDestroy[i].Get()) object->DestroyNow();
    toDestroy.clear();
}

void Destroyable::FreeLater() const {
    if (isListed) return;
    isListed = true;
    unreferenced.push_back(this);
}

void Destroyable::FreeUnreferenced() {
    // Freeing one may release others, which then follow in the same loop.
    for (size_t i = 0; i < unreferenced.size(); ++i) {
        const Destroyable* object = unreferenced[i];
        object->isListed = false;
        if (object->holders == 0) delete object;
    }
    unreferenced.clear();
}

}  // namespace engine
