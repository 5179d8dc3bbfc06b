#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Tells the player once that saving has failed, because the disk is full or the home folder isn't writable.
/// Disappears after a while or when tapped.
class SaveFailedNotice : public Component {
public:
    void Dismiss();

protected:
    void OnEnabled() override;

private:
    void Flushed(int, bool isWritten);
    Routine ShowNotice();

    Ref<Object> note;
    float seconds = 15;
    bool wasShown = false;

    BOOST_DESCRIBE_CLASS(SaveFailedNotice, (Component), (), (), (note, seconds))
};

}  // namespace quib
