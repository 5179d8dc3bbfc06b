#pragma once

#include "battle/grid/field/CellElement.h"
#include "engine/objects/Object.h"

namespace quib {

struct HitpointsDepletedEventArgs;
struct HitpointsEventArgs;

/// Shows an effect while something happens to the element above it. Without an element, its object is
/// destroyed.
class ElementEffect : public Component {
public:
    Ref<Object> effect;  // a child object, inactive in the template

protected:
    void OnEnabled() final;

    virtual void OnElementFound(CellElement& element) = 0;

    Ref<CellElement> element;

private:
    BOOST_DESCRIBE_CLASS(ElementEffect, (Component), (effect), (), ())
};

/// Restarts the effect each time the element is hit.
class ElementHitEffect : public ElementEffect {
protected:
    void OnElementFound(CellElement& element) override;

private:
    void HitpointsChanged(const HitpointsEventArgs& change);

    BOOST_DESCRIBE_CLASS(ElementHitEffect, (ElementEffect), (), (), ())
};

/// Shows the effect while the element burns. Also makes the element flammable: what can show fire can catch
/// it.
class ElementBurnEffect : public ElementEffect {
public:
    float deathRemoveDelay = 0.5f;  // seconds

protected:
    void OnCreated() override;
    void OnElementFound(CellElement& element) override;

private:
    void BuffAdded(CellElement&, ElementBuff& buff);
    void BuffExpired(CellElement&, ElementBuff& buff);
    void HitpointsDepleted(const HitpointsDepletedEventArgs& depletion);
    Routine GoOut();

    BOOST_DESCRIBE_CLASS(ElementBurnEffect, (ElementEffect), (deathRemoveDelay), (), ())
};

}  // namespace quib
