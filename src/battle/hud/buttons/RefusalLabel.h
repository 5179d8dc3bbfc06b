#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/routines/Routine.h"
#include "engine/ui/LocalizedText.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// Says something beside a control, for a moment: mostly why it can't be used now. There is one for the whole
/// interface.
class RefusalLabel : public UiComponent {
public:
    void Say(UiRect& control, const std::string& key);
    /// With a sound, and the control shakes its head.
    void Refuse(UiRect& control, const std::string& key);

private:
    Routine Show();

    Ref<Object> label;
    Ref<LocalizedText> text;
    Ref<SoundDef> sound;
    float seconds = 1.6f;

    RoutineHandle showing;

    BOOST_DESCRIBE_CLASS(RefusalLabel, (UiComponent), (), (), (label, text, sound, seconds))
};

}  // namespace quib
