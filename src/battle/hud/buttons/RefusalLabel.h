#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/routines/Routine.h"
#include "engine/ui/LocalizedText.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// Says why a control can't be used now, beside it and for a moment. There is one for the whole interface.
class RefusalLabel : public UiComponent {
public:
    void Say(UiRect& control, const std::string& key);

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
