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

/// What an attack of at least this damage paints on the cells it will hit.
struct AttackMark {
    int minDamage = 0;
    DamageType damageType = DamageType::Regular;
    Ref<Object> mark{};
    Color color{};

    BOOST_DESCRIBE_CLASS(AttackMark, (), (minDamage, damageType, mark, color), (), ())
};

/// The templates of everything that planned attacks paint on the cells of a level.
struct GridMarks {
    /// The strongest mark that the damage is high enough for; in a tie the last one. Marks for exactly this
    /// damage type take precedence over those for regular damage. Null if the damage is too low for any.
    const AttackMark* ForDamage(int damage, DamageType damageType) const;

    std::vector<AttackMark> attackMarks;
    Color assistColor;
    Ref<Object> assistMark, assistMarkDirectional;
    Ref<Object> effectMark;  // healing, shields

    // For joint attacks: marks on the cells that are hit, and on the heroes themselves.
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
