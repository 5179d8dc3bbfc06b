#pragma once

#include "battle/grid/field/ElementBuff.h"

namespace quib {

struct MortavexBuffConfig : BuffConfiguration {
    ElementBuff* AddBuff(CellElement& target) const override;

    BOOST_DESCRIBE_CLASS(MortavexBuffConfig, (BuffConfiguration), (), (), ())
};

/// Kills the element when it expires. Removing the element together with the buff, as at the end of a level,
/// doesn't count as a death.
class MortavexBuff : public ElementBuff {
public:
    const MortavexBuffConfig& Configuration() const override { return config; }

    MortavexBuffConfig config;

protected:
    void RemoveBuff() override;

private:
    BOOST_DESCRIBE_CLASS(MortavexBuff, (ElementBuff), (config), (), ())
};

}  // namespace quib
