/*
 * Keeps a default and a list of overrides, and reports each change of the value in force. Every
 * Override finds its entry by number, so they can end in any order.
 */
#include "battle/flow/display/ActiveElements.h"

#include <utility>

namespace quib {

ActiveElements::Override::Override(ActiveElements& all, BattleUIElements wanted)
    : all(&all), number(++all.lastNumber) {
    all.overrides.push_back({number, wanted});
    all.Update();
}

ActiveElements::Override::Override(Override&& other) noexcept
    : all(std::exchange(other.all, nullptr)), number(std::exchange(other.number, 0)) {}

ActiveElements::Override& ActiveElements::Override::operator=(Override&& other) noexcept {
    if (this == &other) return *this;
    End();
    all = std::exchange(other.all, nullptr);
    number = std::exchange(other.number, 0);
    return *this;
}

void ActiveElements::Override::End() {
    // Cleared first, so that a second call does nothing.
    const int mine = std::exchange(number, 0);
    if (mine == 0 || !all) return;
    std::erase_if(all->overrides, [&](const Entry& entry) { return entry.number == mine; });
    all->Update();
}

void ActiveElements::SetDefault(BattleUIElements value) {
    byDefault = value;
    Update();
}

void ActiveElements::Update() {
    // If an older override ends, listeners hear the default and then the latest value again,
    // provided that the two differ.
    Set(byDefault);
    if (!overrides.empty()) Set(overrides.back().wanted);
}

void ActiveElements::Set(BattleUIElements value) {
    if (value == now) return;
    now = value;
    OnChanged(now);
}

}  // namespace quib
