/*
 * Compares settings without naming each field, by the described public members or against an item
 * with defaults.
 */
#include "spare/sound/SoundComparison.h"

#include <boost/describe/members.hpp>
#include <boost/mp11/algorithm.hpp>

#include "presentation/audio/SoundSourceBase.h"

namespace quib {

bool Equals(const SoundDef& one, const SoundDef& other) {
    using Settings = boost::describe::describe_members<SoundDef, boost::describe::mod_public>;
    bool areEqual = true;
    boost::mp11::mp_for_each<Settings>(
        [&](auto setting) { areEqual = areEqual && one.*setting.pointer == other.*setting.pointer; });
    return areEqual;
}

// Takes `enabled` and `clip` from the item itself, so that only the other fields can make a
// difference.
bool Unchanged(const SoundItem& item) {
    return item == SoundItem{.enabled = item.enabled, .clip = item.clip};
}

}  // namespace quib
