#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Tells the player once that nothing can be saved: the disk is full, or the home folder can't be written. A
/// tap dismisses it; otherwise it goes by itself.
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
