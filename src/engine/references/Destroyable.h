#pragma once

#include "engine/references/Tracked.h"

namespace engine {

/// Something that dies while the game runs. Its memory stays at least until the end of the frame, and as long
/// as anything holds it, so that its running code and its routines can finish their step.
class Destroyable : public Tracked {
public:
    /// Takes effect at the end of the frame. Until then everything works as before.
    void Destroy();

    /// For the few places that can't wait for the end of the frame.
    virtual void DestroyNow() = 0;

    void Hold() const { ++holders; }
    void Release() const {
        if (--holders == 0) FreeLater();
    }

    // At the end of a frame, when none of their code is running.
    static void DestroyPending();
    static void FreeUnreferenced();

private:
    void FreeLater() const;

    mutable int holders = 0;
    mutable bool isListed = false;  // already waits to be freed
};

}  // namespace engine
