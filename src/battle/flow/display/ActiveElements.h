#pragma once

#include <vector>

#include "battle/flow/display/BattleUIElements.h"
#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/references/Ref.h"

namespace quib {

/// Which parts of the interface are visible. Code that needs others than the level usually has, such as a
/// lesson or a camera that looks elsewhere, holds an Override for as long:
///
///     const ActiveElements::Override noUI(Battleground::Current().activeElements, BattleUIElements::None);
///     co_await LookAround();
///
/// The latest override counts. What happens to the buttons is up to the code that shows them.
class ActiveElements : public Tracked {
public:
    class Override {
    public:
        Override() = default;
        Override(ActiveElements& all, BattleUIElements wanted);
        Override(Override&& other) noexcept;
        Override& operator=(Override&& other) noexcept;
        ~Override() { End(); }
        void End();
        explicit operator bool() const { return number != 0; }

    private:
        Ref<ActiveElements> all;
        int number = 0;
    };

    BattleUIElements Now() const { return now; }
    bool Has(BattleUIElements anyOfThese) const { return HasAny(now, anyOfThese); }
    /// Between two overrides the value briefly returns to the default, so that everything that depends on a
    /// part starts afresh.
    Multicast<BattleUIElements> OnChanged;

    /// The player pressed the key for this part. Its button shows that, or says why nothing happens.
    Multicast<BattleUIElements> OnTriggered;

    /// The parts that are visible without any override.
    void SetDefault(BattleUIElements value);

private:
    struct Entry {
        int number;
        BattleUIElements wanted;
    };
    void Update();
    void Set(BattleUIElements value);

    std::vector<Entry> overrides;
    int lastNumber = 0;
    BattleUIElements byDefault = BattleUIElements::All;
    BattleUIElements now = BattleUIElements::None;
};

}  // namespace quib
