#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace quib {

/// An exit at which the heroes wait until the player ends the level.
class IEndLevel {
public:
    virtual void EndLevel() = 0;

protected:
    ~IEndLevel() = default;
};

/// The exit through which the player can end the level now. There can only be one.
class LevelEnder : public Tracked {
public:
    /// Logs an error if there is already another one.
    void Register(IEndLevel& ender);
    void Unregister(IEndLevel& ender);
    bool HasEnder() const { return bool(current); }
    /// Called when the player chooses to end the level.
    void TriggerLevelEnd();

private:
    Ref<IEndLevel> current;
};

}  // namespace quib
