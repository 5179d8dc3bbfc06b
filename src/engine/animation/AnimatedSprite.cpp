/*
 * Points a component's "sprite" reference at the picture for a clip's current frame, and back at
 * the original one. The constructor searches for the field once and keeps it with its owner's
 * identity and its original target. Show() and Reset() do nothing if none was found or the owner
 * is gone.
 */
#include "engine/animation/AnimatedSprite.h"

#include <algorithm>

#include "engine/animation/AnimatedField.h"
#include "engine/animation/ClipState.h"
#include "engine/drawing/Sprite.h"
#include "engine/fields/ComponentClass.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

struct ReferenceFinder : FieldVisitor {
    using FieldVisitor::Visit;
    void Visit(const ReferenceField& field) override { found = field; }
    void Visit(ListField&) override {}

    std::optional<ReferenceField> found;
};

}  // namespace

AnimatedSprite::AnimatedSprite(const Object& root) {
    FindIn(root);
}

// Depth first: an object's own components come before its children, and the search stops at the
// first match.
bool AnimatedSprite::FindIn(const Object& object) {
    for (Component* component : object.Components()) {
        for (const Field& described : component->Class().fields) {
            if (std::string_view(described.name) != "sprite") continue;
            ReferenceFinder finder;
            described.visit(component, finder);
            // A field of that name that isn't a single reference, such as a list, is passed over.
            if (!finder.found) continue;
            field = finder.found;
            owner = component->Id();
            listener = dynamic_cast<AnimatedComponent*>(component);
            original = field->Target();
            return true;
        }
    }
    const auto& children = object.Children();
    return std::any_of(children.begin(), children.end(), [this](Object* child) { return FindIn(*child); });
}

/// Has the next pictures ready when their time comes.
static void PrepareNext(const ClipState& state, float pixelsPerUnit) {
    const SpriteClip& clip = *state.Clip();
    // In a clip of 8 frames, frame 6 prepares 7, then 0 and 1 if it loops; otherwise it stops
    // after 7.
    for (int frame = state.Frame() + 1; frame < state.Frame() + 4; ++frame) {
        if (frame >= clip.Frames() && state.Duration() != ClipState::endless) return;
        if (Sprite* next = clip.SpriteAt(frame % clip.Frames())) next->Prepare(pixelsPerUnit);
    }
}

void AnimatedSprite::Show(const ClipState& state) {
    Sprite* sprite = state.Clip()->SpriteAt(state.Frame());
    if (!field || !owner.IsAlive() || field->Id() == IdentityOf(sprite)) return;
    auto* last = dynamic_cast<Sprite*>(field->Target());
    // Taken from the outgoing picture before the field changes; without a known size nothing is
    // prepared.
    float size = last ? last->LastSize() : 0;
    sprite ? void(field->PointAt(sprite)) : field->Clear();
    if (size > 0) PrepareNext(state, size);
}

void AnimatedSprite::Reset() {
    if (!field || !owner.IsAlive()) return;
    original ? void(field->PointAt(original.Get())) : field->Clear();
}

}  // namespace engine
