// How a hotspot shows that it can be used: with an outline and the label of its button.

#include <algorithm>
#include <glm/geometric.hpp>

#include "adventure/hotspots/AdventureHotspot.h"
#include "adventure/input/AdventureInputManager.h"
#include "adventure/rooms/Room.h"
#include "core/math/Vectors.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Copy.h"
#include "input/labels/UIInputLabel.h"
#include "presentation/effects/SpriteOutline.h"
#include "tween/Animate.h"

namespace quib {

void AdventureHotspot::SetMarked(bool value) {
    isMarked = value;
    UpdateMark();
}

/// With a stick or keys, the selected thing has an outline and the label of its button while the player can
/// act.
void AdventureHotspot::UpdateMark() {
    const AdventureInputManager* input = AdventureInputManager::Main();
    if (!input) return;
    const bool canPress = input->IsSteering() && input->IsInputActive();
    ShowOutline(isMarked && (canPress || !input->IsSteering()), input->OutlineFadeTime());
    ShowLabel(isMarked && canPress && (!isLocked || showLabelWhenLocked));
}

void AdventureHotspot::ShowOutline(bool value, float seconds) {
    if (!outline || std::exchange(isOutlined, value) == value) return;
    if (value) outline->SetEnabled(true);
    Animate::To(*outline, seconds, "ThicknessMultiplier", value ? 1.0f : 0.0f)
        .OnComplete(this, &AdventureHotspot::OutlineFaded);
}

/// Also called when another fade replaces this one.
void AdventureHotspot::OutlineFaded() {
    if (!isOutlined && outline->ThicknessMultiplier() == 0) outline->SetEnabled(false);
}

void AdventureHotspot::ShowLabel(bool value) {
    const AdventureInputManager& input = *AdventureInputManager::Main();
    if (value && !gamepadLabel && input.UseLabel()) MakeLabel(*input.UseLabel());
    if (!gamepadLabel) return;
    if (value) gamepadLabel->SetAction(input.UseAction(bool(primaryHotspot)));
    gamepadLabel->Owner().SetActive(value);
}

/// Keeps two button labels from overlapping.
static glm::vec2 KeepApart(glm::vec2 place, glm::vec2 other) {
    static constexpr float apart = 0.95f;
    if (glm::distance(place, other) >= apart) return place;
    return {other.x + (place.x < other.x ? -apart : apart), other.y};
}

static Rect SeenOf(const AdventureHotspot& thing) {
    const auto* picture = thing.Get<SpriteRenderer>();
    return picture ? picture->Bounds() : Rect{thing.Owner().transform.WorldPosition()};
}

/// A sibling of the thing rather than a child, because things may be mirrored.
void AdventureHotspot::MakeLabel(const Object& look) {
    Object& made = Copy(look, Owner().Parent());
    gamepadLabel = made.Get<UIInputLabel>();
    const Rect seen = SeenOf(*this);
    static constexpr float highest = 1.3f;  // above the middle, so that labels stay near tall things
    glm::vec2 place = seen.Center() + glm::vec2(0, std::min(seen.size.y / 2 + 0.4f, highest));
    // Don't hide the lamp on a table: the table's label moves down onto the table.
    if (secondaryHotspot && SeenOf(*secondaryHotspot).Contains(place)) place = seen.Center();
    const Room* room = Owner().GetInParents<Room>();
    const Rect limits = room ? room->GetCameraLimits() : Rect();
    static constexpr float margin = 0.5f;
    if (limits.size.y > 0) place.y = std::min(place.y, limits.Max().y - margin);
    if (const UIInputLabel* other = primaryHotspot ? primaryHotspot->gamepadLabel.Get() : nullptr)
        place = KeepApart(place, other->Owner().transform.WorldPosition());
    made.transform.SetWorldPosition(XY(place, 0));
}

}  // namespace quib
