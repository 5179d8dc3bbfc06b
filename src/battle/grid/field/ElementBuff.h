#pragma once

#include "battle/grid/field/CellElement.h"
#include "engine/objects/Object.h"

namespace quib {

enum class Phase;
struct AnimationPair;

/// Something that an element has for a while, good or bad: a shield, fire. It is a component of the element's
/// object, created by its configuration:
///
///     class SpeedBuff : public ElementBuff { ... SpeedBuffConfig config; };
///
///     ElementBuff* SpeedBuffConfig::AddBuff(CellElement& target) const {
///         return &AddNewBuff<SpeedBuff>(target, *this);
///     }
///     REGISTER_VALUE(SpeedBuffConfig, BuffConfiguration)
///     REGISTER_COMPONENT(SpeedBuff)
///
/// An expired buff keeps working until the end of the frame.
class ElementBuff : public Component {
public:
    CellElement* Element() const { return element.Get(); }

    virtual const BuffConfiguration& Configuration() const = 0;
    /// -1: no limit.
    int RemainingTurns() const { return remainingTurns; }
    int RemainingUses() const { return remainingUses; }

    /// Whether others avoid elements with this buff.
    virtual bool IsAvoided() const { return false; }
    /// Replaces the element's own hit animation after the buff has absorbed a blow. Null: no replacement.
    virtual const AnimationPair* HitAnimation() const { return nullptr; }

    /// Takes away one use, if uses are limited.
    void Use();
    void Expire();
    bool HasExpired() const { return hasExpired; }

    /// Restores the full number of turns.
    void RenewTurns();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    // Overrides call the base version, which registers the buff with the element.

    virtual void ApplyBuff();
    virtual void RemoveBuff();

private:
    void PhaseChanged(Phase from, Phase to);

    Ref<CellElement> element;
    int remainingTurns = -1;
    int remainingUses = -1;
    bool isActive = false;
    bool hasExpired = false;

    BOOST_DESCRIBE_CLASS(ElementBuff, (Component), (), (), ())
};

/// Helper for AddBuff. `ApplyBuff` has run when it returns.
template <class Buff, class Config>
Buff& AddNewBuff(const CellElement& target, const Config& config) {
    return target.Owner().template Add<Buff>([&](Buff& buff) { buff.config = config; });
}

}  // namespace quib
