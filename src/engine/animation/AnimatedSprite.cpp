#include "engine/animation/AnimatedSprite.h"

#include <algorithm>

#include "engine/animation/AnimatedField.h"
#include "engine/data/ComponentClass.h"
#include "engine/drawing/Sprite.h"
#include "engine/objects/Object.h"

namespace engine {

namespace {

struct ReferenceFinder : FieldVisitor {
    using FieldVisitor::Visit;
    void Visit(const ReferenceField& field) override { found = field; }

    std::optional<ReferenceField> found;
};

}  // namespace

AnimatedSprite::AnimatedSprite(const Object& root) {
    FindIn(root);
}

bool AnimatedSprite::FindIn(const Object& object) {
    for (Component* component : object.Components()) {
        for (const Field& described : component->Class().fields) {
            if (std::string_view(described.name) != "sprite") continue;
            ReferenceFinder finder;
            described.visit(component, finder);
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

void AnimatedSprite::Set(Sprite* sprite) {
    if (!field || !owner.IsAlive() || field->Id() == IdentityOf(sprite)) return;
    sprite ? void(field->PointAt(sprite)) : field->Clear();
}

void AnimatedSprite::Reset() {
    if (!field || !owner.IsAlive()) return;
    original ? void(field->PointAt(original.Get())) : field->Clear();
}

}  // namespace engine
