/*
 * Answers a button's selection and click each with its own sound and, if the matching flag is set,
 * a preset rumble; the flags don't affect the sounds.
 */
#include "ui/sounds/UIButtonSound.h"

#include "engine/data/Describe.h"
#include "input/InputManager.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

REGISTER_COMPONENT(UIButtonSound)

void UIButtonSound::OnSelect() {
    Sound::Play(*this, select.Get());
    if (rumbleSelect) InputManager::Rumble(RumbleLibrary::Preset::Selection);
}

void UIButtonSound::OnClick() {
    Sound::Play(*this, click.Get());
    if (rumbleClick) InputManager::Rumble(RumbleLibrary::Preset::Success);
}

}  // namespace quib
