// How a thing shows that it can be used: an outline, and the button for it.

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

/// With a stick or keys, the thing that could be used now is marked, and shows its button. While nothing can
/// be used, nothing is marked.
void AdventureHotspot::UpdateMark() {
    const AdventureInputManager* input = AdventureInputManager::Main();
    if (!input) return;
    const bool canPress = input->IsLeading() && input->IsInputActive();
    ShowOutline(isMarked && (canPress || !input->IsLeading()), input->OutlineFadeTime());
    ShowLabel(isMarked && canPress && (!isLocked || showLabelWhenLocked));
}

void AdventureHotspot::ShowOutline(bool value, float seconds) {
    if (!outline || std::exchange(isOutlined, value) == value) return;
    if (value) outline->SetEnabled(true);
    Animate::To(*outline, seconds, "ThicknessMultiplier", value ? 1.0f : 0.0f)
        .OnComplete(this, &AdventureHotspot::OutlineFaded);
}

void AdventureHotspot::OutlineFaded() {
    if (outline->ThicknessMultiplier() == 0) outline->SetEnabled(false);
}

void AdventureHotspot::ShowLabel(bool value) {
    const AdventureInputManager& input = *AdventureInputManager::Main();
    if (value && !gamepadLabel && input.UseLabel()) MakeLabel(*input.UseLabel());
    if (!gamepadLabel) return;
    if (value) gamepadLabel->SetAction(input.UseAction(bool(primaryHotspot)));
    gamepadLabel->Owner().SetActive(value);
}

/// Two buttons beside each other can be read; one on the other can't.
static glm::vec2 KeepApart(glm::vec2 place, glm::vec2 other) {
    static constexpr float apart = 0.95f;
    if (glm::distance(place, other) >= apart) return place;
    return {other.x + (place.x < other.x ? -apart : apart), other.y};
}

static Rect SeenOf(const AdventureHotspot& thing) {
    const auto* picture = thing.Get<SpriteRenderer>();
    return picture ? picture->Bounds() : Rect{thing.Owner().transform.WorldPosition()};
}

/// Beside it in the tree, for things may be mirrored.
void AdventureHotspot::MakeLabel(const Object& look) {
    Object& made = Copy(look, Owner().Parent());
    gamepadLabel = made.Get<UIInputLabel>();
    const Rect seen = SeenOf(*this);
    static constexpr float highest = 1.3f;  // above its middle, for what is tall
    glm::vec2 place = seen.Center() + glm::vec2(0, std::min(seen.size.y / 2 + 0.4f, highest));
    // A lamp on a table has to be seen: the table's button lies on the table.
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
