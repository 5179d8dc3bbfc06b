/*
 * Flattens the objects of a canvas into a list of graphics from back to front, which Draw walks
 * forwards and HitAt backwards. Collect builds the lists, and Update then refreshes fading,
 * clipping and bounds without walking the tree again. Items refer to their innermost group and
 * mask by index, and those to the next outer ones. The lists hold plain pointers, so Collect has
 * to run again when objects come, go or move in the tree.
 */
#include "engine/ui/CanvasContents.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <limits>

#include "engine/drawing/DrawList.h"
#include "engine/log/Log.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/SelectionRim.h"
#include "engine/ui/UiGraphic.h"
#include "engine/ui/UiMask.h"
#include "engine/ui/UiRect.h"

namespace engine {

// Starts with the groups and masks above the canvas, so that a canvas inside another one is faded
// and clipped along with its surroundings.
void CanvasContents::Collect(const Canvas& canvas) {
    groups.clear();
    masks.clear();
    items.clear();
    Collect(canvas, canvas.Owner(), ScopeAround(canvas.Owner().Parent()));
}

// The recursion enters the topmost object first, so outer groups and masks get lower indices than
// inner ones. Update relies on that.
CanvasContents::Scope CanvasContents::ScopeAround(Object* object) {
    return object ? Enter(*object, ScopeAround(object->Parent())) : Scope();
}

// The scope is passed by value: what an object adds holds for itself and its children, but not for
// its siblings. A group that ignores its parents gets no outer group, which ends the chain of
// alphas there.
CanvasContents::Scope CanvasContents::Enter(Object& object, Scope scope) {
    auto* group = object.Get<CanvasGroup>();
    if (group && group->IsActiveAndEnabled()) {
        groups.push_back({group, group->IgnoresParents() ? -1 : scope.group});
        scope.group = int(groups.size()) - 1;
    }
    auto* mask = object.Get<UiMask>();
    if (mask && mask->IsActiveAndEnabled()) {
        masks.push_back({&mask->Area(), scope.mask, {}});
        scope.mask = int(masks.size()) - 1;
    }
    return scope;
}

void CanvasContents::Collect(const Canvas& canvas, Object& object, Scope scope) {
    if (!object.IsActiveInTree()) return;
    const auto* other = object.Get<Canvas>();
    if (other && other != &canvas && other->IsActiveAndEnabled()) return;  // it draws its own contents
    scope = Enter(object, scope);
    // By index: a graphic without a rectangle gets one here.
    for (size_t i = 0; i < object.Components().size(); ++i) {
        auto* graphic = dynamic_cast<UiGraphic*>(object.Components()[i].Get());
        if (!graphic || !graphic->IsActiveAndEnabled()) continue;
        bool isControl = object.Get<Selectable>();
        items.push_back({graphic, &graphic->Area(), scope.group, scope.mask, isControl});
    }
    for (size_t i = 0; i < object.Children().size(); ++i)
        Collect(canvas, *object.Children()[i], scope);
}

// Rectangles that lie apart give a size of 0, not a negative one: 0 to 10 and 20 to 30 start at 20
// with a width of max(10 - 20, 0) = 0.
static Rect Overlap(const Rect& one, const Rect& other) {
    const glm::vec2 min = glm::max(one.min, other.min);
    return {min, glm::max(glm::min(one.Max(), other.Max()) - min, 0.0f)};
}

static bool Touch(const Rect& one, const Rect& other) {
    const Rect both = Overlap(one, other);
    return both.size.x > 0 && both.size.y > 0;
}

/// Takes in what has moved or faded since.
void CanvasContents::Update() {
    // One pass is enough, since an outer group comes before its inner ones and is already up to
    // date. A group of 0.5 inside another of 0.5 ends up at 0.25.
    for (Group& group : groups)
        group.alpha = group.group->Alpha() * (group.outer < 0 ? 1 : groups[group.outer].alpha);
    for (Mask& mask : masks) {
        mask.clip = mask.rect->Bounds();
        if (mask.outer >= 0) mask.clip = Overlap(mask.clip, masks[mask.outer].clip);
    }
    for (Item& item : items)
        UpdateBounds(item);
}

void CanvasContents::UpdateBounds(Item& item) {
    const Rect localRect = item.rect->LocalRect();
    const uint32_t version = item.rect->Owner().transform.Version();
    // The bounds depend on both the transform and the rectangle, so they are kept only while
    // neither has changed.
    if (version == item.transformVersion && localRect == item.localRect) return;
    item.transformVersion = version;
    item.localRect = localRect;
    item.bounds = item.rect->Bounds();
}

void CanvasContents::Draw(DrawList& list, const Rect& area, Canvas& canvas) {
    Update();
    levels.Start(area);
    // Read once, before SetOrder changes it; otherwise the levels of earlier graphics would add up
    // in later ones.
    const DrawOrder base = list.Order();
    const auto& rim = World::Current().Part<SelectionRim>();
    const UiGraphic* marked = rim.Marked();
    for (const Item& item : items) {
        const Rect* clip = item.mask < 0 ? nullptr : &masks[item.mask].clip;
        if (!Touch(item.bounds, clip ? *clip : area)) continue;
        UiGraphic::Paint paint{.tint = item.graphic->GetColor() * item.graphic->Tint(), .clip = clip};
        if (item.group >= 0) paint.tint.a *= groups[item.group].alpha;
        if (paint.tint.a <= 0) continue;
        paint.pixelsPerUnit = list.PixelsPerUnit() * item.rect->WorldScale();
        paint.spriteUnit = canvas.referencePixelsPerUnit;
        const void* batch = item.graphic->Batch(paint);
        if (!batch) continue;
        // LevelFor remembers what it is asked about, so call this once for each thing drawn, from
        // back to front.
        auto setOrder = [&](const Rect& bounds, const void* drawnWith) {
            DrawOrder order = base;
            order.sequence += levels.LevelFor(bounds, clip, drawnWith);
            list.SetOrder(order);
        };
        try {
            // The rim asks for its level first, so the graphic comes out above it where they
            // overlap.
            if (item.graphic == marked) {
                const float unit = canvas.Area().WorldScale();
                setOrder(rim.Around(item.bounds, unit), &rim);
                rim.Draw(*item.graphic, list, paint, unit);
            }
            setOrder(item.bounds, batch);
            item.graphic->Draw(list, paint);
        } catch (...) {
            LogCurrentException(item.graphic, "Draw");  // only costs this graphic
        }
    }
}

Object* CanvasContents::HitAt(glm::vec3 place, float smallest) {
    Update();
    Object* nearest = nullptr;
    float nearestDistance = std::numeric_limits<float>::max();
    for (size_t i = items.size(); i-- > 0;) {
        const Item& item = items[i];
        if (!item.graphic->CatchesPointers()) continue;
        if (item.mask >= 0 && !masks[item.mask].clip.Contains(place)) continue;
        // What a small control lacks on each side: with a smallest size of 40, one 30 wide reaches
        // 5 further left and right.
        const glm::vec2 missing = glm::max(glm::vec2(smallest) - item.bounds.size, 0.0f) / 2.0f;
        // Per axis, how far the place lies outside the bounds; negative if it is inside.
        const glm::vec2 beside =
            glm::max(item.bounds.min - glm::vec2(place), glm::vec2(place) - item.bounds.Max());
        const bool isHit = beside.x < 0 && beside.y < 0 && item.rect->Contains(place);
        const bool isNear = item.isControl && beside.x < missing.x && beside.y < missing.y;
        // Asked last because it climbs the tree for each candidate.
        if ((!isHit && !isNear) || !CanvasGroup::Over(item.graphic->Owner()).blocksPointers) continue;

        Object& object = item.graphic->Owner();
        // A real hit ends the search, as everything further back is covered. A control that was
        // narrowly missed in front of it still wins if the hit belongs to no control, or if it
        // lies below the control that was hit. Otherwise the exact hit wins.
        if (isHit) {
            const auto* control = object.GetInParents<Selectable>();
            return nearest && (!control || nearest->IsBelow(control->Owner())) ? nearest : &object;
        }
        // Among near misses the closest wins; at equal distance the one in front stays, as it was
        // found first.
        const float distance = glm::length(glm::max(beside, 0.0f));
        if (distance < nearestDistance) nearest = &object, nearestDistance = distance;
    }
    return nearest;
}

}  // namespace engine
