#pragma once

#include <string>

#include "battle/enemies/bosses/blubmere/DragonLockElement.h"

namespace quib {

/// A piece of chain on a boss. It falls off when its lock breaks.
class DragonChainLink : public Component {
public:
    /// Hides this link and drops a falling piece in its place.
    void Break();

    LockPosition position = LockPosition::None;           // of the lock that holds it
    Ref<Object> instantiateOnBreak;                       // template of the falling piece; optional
    std::string matchRotationPath = "MoveLoc/ChainLink";  // the part of it that takes this link's exact place

private:
    BOOST_DESCRIBE_CLASS(DragonChainLink, (Component), (position, instantiateOnBreak, matchRotationPath), (),
                         ())
};

}  // namespace quib
