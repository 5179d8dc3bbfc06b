/*
 * Scales and places a picture in its parent rectangle in each late frame, so that a change of
 * shape takes effect at once, then shifts its layers sideways by a sine and by a spring that
 * trails the mouse.
 */
#include "ui/title/Backdrop.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <numbers>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Screen.h"
#include "engine/frame/World.h"
#include "engine/input/Devices.h"

namespace quib {

REGISTER_COMPONENT(Backdrop)

void Backdrop::OnFirstFrame() {
    Fill();
}

void Backdrop::OnLateFrame() {
    Fill();
    MoveLayers();
}

void Backdrop::Fill() {
    UiRect* around = Area().ParentRect();
    if (!around) return;
    const glm::vec2 room = around->LocalRect().size;
    // In a room of 2560 x 1080, with the default size and no margin, the ratios are 1.33 and 1.
    // The larger fills the width and makes the height 1440, so 360 are cropped.
    const auto [smaller, larger] = std::minmax({room.x / (size.x + 2 * margin), room.y / size.y});
    const float scale = isWhole ? smaller : larger;
    const glm::vec2 outside = max(glm::vec2(0), size * scale - room);
    Area().SetPlace(UiPlace::Center);
    Area().SetSizeDelta(size);
    // With those 360, a focus.y of 0 moves the picture up by 180, which keeps its lower edge in
    // view.
    Area().SetAnchoredPosition((0.5f - focus) * outside);
    Owner().transform.SetLocalScale({scale, scale, 1});
}

void Backdrop::MoveLayers() {
    const Time& time = World::Current().time;
    look.target = MousePlace();
    look.Step(time.Delta(Clock::Unscaled));
    for (const Layer& layer : layers) {
        if (!layer.object) continue;
        const double turns = time.Exact(Clock::Unscaled) / layer.period;
        const float swayed = layer.sway * float(std::sin(turns * 2 * std::numbers::pi));
        UiRect::Of(*layer.object).SetAnchoredPosition({swayed - layer.follow * look.position, 0});
    }
}

float Backdrop::MousePlace() {
    const float place = World::Current().Part<Devices>().MousePosition().x;
    if (place <= 0) return 0;  // no mouse, or it hasn't moved yet
    const float width = float(World::Current().Part<Screen>().Pixels().x);
    // A mouse at 480 of 1920 pixels gives -0.5.
    return std::clamp(2 * place / width - 1, -1.0f, 1.0f);
}

}  // namespace quib
