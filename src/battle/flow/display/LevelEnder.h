#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace quib {

/// Lets the player end the level: an exit at which the heroes wait.
class IEndLevel {
public:
    virtual void EndLevel() = 0;

protected:
    ~IEndLevel() = default;
};

/// The exit through which the player could end the level now. There is room for one.
class LevelEnder : public Tracked {
public:
    /// An error if there is another one.
    void Register(IEndLevel& ender);
    void Unregister(IEndLevel& ender);
    bool HasEnder() const { return bool(current); }
    /// The player wants it.
    void TriggerLevelEnd();

private:
    Ref<IEndLevel> current;
};

}  // namespace quib
