/*
 * Applies the rule once when enabled, then leaves updates to Listen.
 */
#include "ui/layout/ShowRule.h"

namespace quib {

void ShowRule::OnEnabled() {
    if (!target) return SetEnabled(false);
    Apply();
    Listen();
}

void ShowRule::Apply() {
    if (target) target->SetActive(IsShown());
}

}  // namespace quib
