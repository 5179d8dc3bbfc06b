#pragma once

#include "battle/grid/field/CellElement.h"
#include "engine/objects/Object.h"

namespace quib {

enum class Phase;
struct AnimationPair;

/// Something that an element has for a while, good or bad: a shield, fire. It is a component of the element's
/// object; its configuration makes it:
///
///     class SpeedBuff : public ElementBuff { ... SpeedBuffConfig config; };
///
///     ElementBuff* SpeedBuffConfig::AddBuff(CellElement& target) const {
///         return &AddNewBuff<SpeedBuff>(target, *this);
///     }
///     REGISTER_VALUE(SpeedBuffConfig, BuffConfiguration)
///     REGISTER_COMPONENT(SpeedBuff)
///
/// A buff that has expired works until the end of the frame.
class ElementBuff : public Component {
public:
    CellElement* Element() const { return element.Get(); }

    virtual const BuffConfiguration& Configuration() const = 0;
    /// -1 if there is no limit.
    int RemainingTurns() const { return remainingTurns; }
    int RemainingUses() const { return remainingUses; }

    /// Others avoid elements that have it.
    virtual bool IsAvoided() const { return false; }
    /// In place of the element's own when the buff has held a blow. None: as usual.
    virtual const AnimationPair* HitAnimation() const { return nullptr; }

    /// Uses it up by one, if its uses are limited.
    void Use();
    void Expire();
    bool HasExpired() const { return hasExpired; }

    /// Gives it all its turns again.
    void RenewTurns();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    // Overrides call those of the base, which tell the element.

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

/// For AddBuff. `ApplyBuff` has run on return.
template <class Buff, class Config>
Buff& AddNewBuff(const CellElement& target, const Config& config) {
    return target.Owner().template Add<Buff>([&](Buff& buff) { buff.config = config; });
}

}  // namespace quib
