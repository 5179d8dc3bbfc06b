#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "battle/grid/attacks/DamageType.h"
#include "engine/basics/Color.h"
#include "engine/references/Ref.h"

namespace engine {
class Object;
}

namespace quib {

/// What an attack of at least this strength paints on the cells that it will hit.
struct AttackMark {
    int minDamage = 0;
    DamageType damageType = DamageType::Regular;
    Ref<Object> mark{};
    Color color{};

    BOOST_DESCRIBE_CLASS(AttackMark, (), (minDamage, damageType, mark, color), (), ())
};

/// The templates of all that planned attacks paint on the cells of a level.
struct GridMarks {
    /// The strongest mark that the damage is enough for, or the last of equal ones. One for exactly this kind
    /// of damage comes before those for regular damage. None if there is nothing for so little.
    const AttackMark* ForDamage(int damage, DamageType damageType) const;

    std::vector<AttackMark> attackMarks;
    Color assistColor;
    Ref<Object> assistMark, assistMarkDirectional;
    Ref<Object> effectMark;  // healing, shields

    // When both heroes act together: on what they hit, and on themselves.
    Ref<Object> comboAttackMark, comboFrontAttackMark, comboAttackCharacterMark;
    Ref<Object> comboAssistMark, comboAssistCharacterMark;
    Ref<Object> comboSwitchedAttackMark, comboSwitchedAttackCharacterMark;
    Ref<Object> comboSwitchedAssistMark, comboSwitchedFrontAssistMark, comboSwitchedAssistCharacterMark;

    BOOST_DESCRIBE_CLASS(GridMarks, (),
                         (attackMarks, assistColor, assistMark, assistMarkDirectional, effectMark,
                          comboAttackMark, comboFrontAttackMark, comboAttackCharacterMark, comboAssistMark,
                          comboAssistCharacterMark, comboSwitchedAttackMark, comboSwitchedAttackCharacterMark,
                          comboSwitchedAssistMark, comboSwitchedFrontAssistMark,
                          comboSwitchedAssistCharacterMark),
                         (), ())
};

}  // namespace quib
