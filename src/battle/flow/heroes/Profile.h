#pragma once

#include <string>
#include <vector>

#include "battle/flow/patterns/ActionPattern.h"
#include "battle/grid/elements/UIOutScreenIconType.h"

namespace quib {

/// The attacks of an element.
class Profile : public Asset {
public:
    /// The first pattern of this type, or null.
    ActionPattern* PatternForType(ActionPatternType type) const;

    std::string name;
    std::vector<Ref<ActionPattern>> actionPatterns;

private:
    BOOST_DESCRIBE_CLASS(Profile, (Asset), (name, actionPatterns), (), ())
};

class PlayerProfile : public Profile {
public:
    static constexpr std::string_view QuibProfileName = "Quib";

    bool switchCombos = false;  // for both heroes: side by side is a ComboAttack, in line a ComboAssist
    UIOutScreenIconType outOfScreenIcon = UIOutScreenIconType::None;

private:
    BOOST_DESCRIBE_CLASS(PlayerProfile, (Profile), (switchCombos, outOfScreenIcon), (), ())
};

}  // namespace quib
