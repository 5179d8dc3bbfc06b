#pragma once

#include "battle/grid/field/ElementBuff.h"

namespace quib {

/// A buff that only heroes can have.
class PlayerBuff : public ElementBuff {
protected:
    std::string_view MissingOn(const CellElement& target) const override;

private:
    BOOST_DESCRIBE_CLASS(PlayerBuff, (ElementBuff), (), (), ())
};

struct AttractEnemiesBuffConfig : BuffConfiguration {
    ElementBuff* AddBuff(CellElement& target) const override;

    BOOST_DESCRIBE_CLASS(AttractEnemiesBuffConfig, (BuffConfiguration), (), (), ())
};

/// Monsters go for this hero: they look for it.
class AttractEnemiesBuff : public PlayerBuff {
public:
    const AttractEnemiesBuffConfig& Configuration() const override { return config; }

    AttractEnemiesBuffConfig config;

private:
    BOOST_DESCRIBE_CLASS(AttractEnemiesBuff, (PlayerBuff), (config), (), ())
};

}  // namespace quib
