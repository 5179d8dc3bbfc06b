#pragma once

#include "battle/grid/field/ElementBuff.h"

namespace quib {

struct LifeBuffConfig : BuffConfiguration {
    ElementBuff* AddBuff(CellElement& target) const override;

    int hitpoints = 0;

    BOOST_DESCRIBE_CLASS(LifeBuffConfig, (BuffConfiguration), (hitpoints), (), ())
};

/// Raises hitpoints and their maximum while it lasts. A negative value lowers only the maximum.
class LifeBuff : public ElementBuff {
public:
    const LifeBuffConfig& Configuration() const override { return config; }

    LifeBuffConfig config;

protected:
    void ApplyBuff() override;
    void RemoveBuff() override;

private:
    bool isGiven = false;

    BOOST_DESCRIBE_CLASS(LifeBuff, (ElementBuff), (config), (), ())
};

}  // namespace quib
