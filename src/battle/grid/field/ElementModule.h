#pragma once

#include "battle/grid/field/CellElement.h"

namespace quib {

/// An optional ability of an element, as a component of its object: hitpoints, clips, sleep. It works while
/// it is enabled, and disables itself if there is no element.
class ElementModule : public Component, public EffectGrid {
public:
    CellElement* Element() const { return element.Get(); }

    /// Called when the element is enabled. Modules that others look up enter themselves; the first one wins.
    virtual void RegisterIn(ElementModules&) {}

    // Effects on a module play where its element stands.

    std::optional<glm::ivec2> EffectCoords() const override {
        return element ? element->EffectCoords() : std::nullopt;
    }
    glm::ivec2 EffectDirection() const override { return element->EffectDirection(); }
    glm::vec3 EffectPoint(glm::ivec2 coords) const override { return element->EffectPoint(coords); }
    Object& InstantiateEffect(const Object& original, glm::ivec2 coords, glm::ivec2 direction) override {
        return element->InstantiateEffect(original, coords, direction);
    }

protected:
    void OnEnabled() final;
    void OnDisabled() final;

    virtual void OnModuleEnable() {}
    /// Called only after OnModuleEnable.
    virtual void OnModuleDisable() {}

private:
    Ref<CellElement> element;
    bool moduleWasEnabled = false;

    BOOST_DESCRIBE_CLASS(ElementModule, (Component), (), (), ())
};

}  // namespace quib
