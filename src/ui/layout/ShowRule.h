#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"
#include "engine/ui/LayoutItem.h"

namespace quib {

/// Shows an object only where, or when, it makes sense: a button for a shop only where there is one. It
/// stands beside its target, or above it, because switched-off objects hear nothing.
class ShowRule : public Component, public LayoutIgnorer {
public:
    bool IgnoresLayout() const override { return !target || !target->IsActive(); }

protected:
    void OnEnabled() override;
    /// Calls Apply whenever it may be decided otherwise.
    virtual void Listen() {}
    virtual bool IsShown() const = 0;
    void Apply();

private:
    Ref<Object> target;

    BOOST_DESCRIBE_CLASS(ShowRule, (Component), (), (), (target))
};

}  // namespace quib
