#pragma once

#include "battle/grid/field/CellElement.h"
#include "engine/objects/Object.h"

namespace quib {

struct HitpointsDepletedEventArgs;
struct HitpointsEventArgs;

/// Shows something while a thing happens to the element above it. Without an element it goes.
class ElementEffect : public Component {
public:
    Ref<Object> effect;  // below this one, and off in the template

protected:
    void OnEnabled() final;

    virtual void OnElementFound(CellElement& element) = 0;

    Ref<CellElement> element;

private:
    BOOST_DESCRIBE_CLASS(ElementEffect, (Component), (effect), (), ())
};

/// When it is hit. The effect begins again each time.
class ElementHitEffect : public ElementEffect {
protected:
    void OnElementFound(CellElement& element) override;

private:
    void HitpointsChanged(const HitpointsEventArgs& change);

    BOOST_DESCRIBE_CLASS(ElementHitEffect, (ElementEffect), (), (), ())
};

/// While it burns. What can show fire can catch it: this makes the element flammable.
class ElementBurnEffect : public ElementEffect {
public:
    float deathRemoveDelay = 0.5f;  // seconds

protected:
    void OnElementFound(CellElement& element) override;

private:
    void BuffAdded(CellElement&, ElementBuff& buff);
    void BuffExpired(CellElement&, ElementBuff& buff);
    void HitpointsDepleted(const HitpointsDepletedEventArgs& depletion);
    Routine GoOut();

    BOOST_DESCRIBE_CLASS(ElementBurnEffect, (ElementEffect), (deathRemoveDelay), (), ())
};

}  // namespace quib
