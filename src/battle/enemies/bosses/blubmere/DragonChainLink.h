#pragma once

#include <string>

#include "battle/enemies/bosses/blubmere/DragonLockElement.h"

namespace quib {

/// A piece of chain that is seen on a boss, until its lock breaks.
class DragonChainLink : public Component {
public:
    /// It vanishes, and what falls off him appears where it was.
    void Break();

    LockPosition position = LockPosition::None;           // of the lock that holds it
    Ref<Object> instantiateOnBreak;                       // the template of what falls; none
    std::string matchRotationPath = "MoveLoc/ChainLink";  // the part of that which takes its place exactly

private:
    BOOST_DESCRIBE_CLASS(DragonChainLink, (Component), (position, instantiateOnBreak, matchRotationPath), (),
                         ())
};

}  // namespace quib
