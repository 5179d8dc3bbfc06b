#pragma once

#include "battle/grid/field/ElementBuff.h"

namespace quib {

/// A buff that only heroes can have.
struct PlayerBuffConfig : BuffConfiguration {
    std::string_view MissingRequirement(const CellElement& target) const override;

    BOOST_DESCRIBE_CLASS(PlayerBuffConfig, (BuffConfiguration), (), (), ())
};

struct AttractEnemiesBuffConfig : PlayerBuffConfig {
    ElementBuff* AddBuff(CellElement& target) const override;

    BOOST_DESCRIBE_CLASS(AttractEnemiesBuffConfig, (PlayerBuffConfig), (), (), ())
};

/// Attracts monsters to this hero: their behaviours check for it.
class AttractEnemiesBuff : public ElementBuff {
public:
    const AttractEnemiesBuffConfig& Configuration() const override { return config; }

    AttractEnemiesBuffConfig config;

private:
    BOOST_DESCRIBE_CLASS(AttractEnemiesBuff, (ElementBuff), (config), (), ())
};

}  // namespace quib
