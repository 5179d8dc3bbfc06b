#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"
#include "engine/ui/LayoutItem.h"

namespace quib {

/// Base of the components that show an object only under certain conditions, such as a shop button only where
/// there is a shop. Attach it beside or above its target, because inactive objects receive no events.
class ShowRule : public Component, public LayoutIgnorer {
public:
    bool IgnoresLayout() const override { return !target || !target->IsActive(); }

protected:
    void OnEnabled() override;
    /// Subscribe here to whatever can change the result, and call Apply then.
    virtual void Listen() {}
    virtual bool IsShown() const = 0;
    void Apply();

private:
    Ref<Object> target;

    BOOST_DESCRIBE_CLASS(ShowRule, (Component), (), (), (target))
};

}  // namespace quib
