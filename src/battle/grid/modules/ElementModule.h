#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class CellElement;

/// An ability that an element has only if its object has the module for it: hitpoints, clips, sleep. It works
/// while it is enabled; without an element it switches itself off.
class ElementModule : public Component {
public:
    CellElement* Element() const { return element.Get(); }

protected:
    void OnEnabled() final;
    void OnDisabled() final;

    virtual void OnModuleEnable() {}
    /// Only after the one above.
    virtual void OnModuleDisable() {}

private:
    Ref<CellElement> element;
    bool moduleWasEnabled = false;

    BOOST_DESCRIBE_CLASS(ElementModule, (Component), (), (), ())
};

}  // namespace quib
