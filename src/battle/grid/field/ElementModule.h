#pragma once

#include "battle/grid/field/CellElement.h"

namespace quib {

/// An ability that an element has only if its object has the module for it: hitpoints, clips, sleep. It works
/// while it is enabled; without an element it switches itself off.
class ElementModule : public Component, public GridPlace {
public:
    CellElement* Element() const { return element.Get(); }

    /// Its element is enabled. For modules that others ask it for: of two of a kind the first one counts.
    virtual void Introduce(ElementModules&) {}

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
    /// Only after the one above.
    virtual void OnModuleDisable() {}

private:
    Ref<CellElement> element;
    bool moduleWasEnabled = false;

    BOOST_DESCRIBE_CLASS(ElementModule, (Component), (), (), ())
};

}  // namespace quib
