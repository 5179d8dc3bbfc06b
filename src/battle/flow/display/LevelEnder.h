#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/references/Ref.h"

namespace quib {

/// Lets the player end the level: an exit at which the heroes wait.
class IEndLevel {
public:
    virtual void EndLevel() = 0;

protected:
    ~IEndLevel() = default;
};

/// Who would end the level if the player wanted it now. There is room for one.
class LevelEnder : public Tracked {
public:
    /// An error if somebody else is there.
    void Register(IEndLevel& ender);
    void Unregister(IEndLevel& ender);
    bool HasEnder() const { return bool(current); }
    /// The player wants it.
    void TriggerLevelEnd();

    Multicast<> OnCurrentEnderChanged;

private:
    Ref<IEndLevel> current;
};

}  // namespace quib
