#pragma once

#include <string>
#include <vector>

#include "core/Engine.h"
#include "engine/input/Fingers.h"
#include "engine/routines/Routine.h"
#include "engine/ui/LocalizedText.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// Says beside a control, for a moment, why it can't be used now. There is one for the whole interface. It
/// leaves as soon as the player touches what lies below the interface.
class RefusalLabel : public UiComponent {
public:
    /// Also plays a sound, and the control shakes its head. The label appears above it, and above the others
    /// that would be covered there.
    void Refuse(UiRect& control, const std::string& key, const std::vector<UiRect*>& others = {});
    /// Takes the label away early, as its reason no longer holds.
    void Withdraw();

protected:
    void OnEnabled() override;
    /// Otherwise it would still be there when the interface comes back.
    void OnDisabled() override;

private:
    Rect PlaceOf(UiRect& control) const;
    void PlaceAbove(UiRect& control, const std::vector<UiRect*>& others);
    Routine Show();
    void FingerDown(const Finger& finger);

    Ref<Object> label;
    Ref<LocalizedText> text;
    Ref<SoundDef> sound;
    float seconds = 1.6f;

    RoutineHandle showing;

    BOOST_DESCRIBE_CLASS(RefusalLabel, (UiComponent), (), (), (label, text, sound, seconds))
};

}  // namespace quib
