#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Tells the player once that saving has failed, because the disk is full or the home folder isn't writable.
/// Disappears after a while or when tapped.
class UnsavedNotice : public Component {
public:
    void Dismiss();

protected:
    void OnEnabled() override;

private:
    void Flushed(int, bool isWritten);
    Routine Tell();

    Ref<Object> note;
    float seconds = 15;
    bool wasTold = false;

    BOOST_DESCRIBE_CLASS(UnsavedNotice, (Component), (), (), (note, seconds))
};

}  // namespace quib
