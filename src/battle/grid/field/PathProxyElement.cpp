#include "battle/grid/field/PathProxyElement.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(PathProxyElement)

PathProxyElement& PathProxyElement::CreateFor(CellElement& source) {
    if (source.Proxy()) source.Proxy()->RemoveProxy();
    Object& object = Object::Create(source.Owner().Name() + " (Proxy)", source.Owner().Parent());
    auto& proxy = object.Add<PathProxyElement>([&](PathProxyElement& proxy) {
        proxy.manualSorting = true;  // it is invisible
        proxy.multiCell = source.multiCell;
        proxy.principal = &source;
    });
    source.SetProxy(&proxy);
    return proxy;
}

GridTraversal::Cost PathProxyElement::CalculateTraversingCostInternal(CellElement& traverser,
                                                                      bool willStopInCell) {
    return principal ? principal->CalculateTraversingCostInternal(traverser, willStopInCell)
                     : GridTraversal::DefaultCost;
}

void PathProxyElement::RemoveProxy() {
    // Comes first, so the source no longer points at a proxy that is leaving. If OnDisabled
    // follows, principal is already null and nothing happens.
    ForgetPrincipal();
    if (MainCell()) MainCell()->RemoveElement(*this);
    Owner().Destroy();
}

void PathProxyElement::OnDisabled() {
    ForgetPrincipal();
    CellElement::OnDisabled();
}

void PathProxyElement::ForgetPrincipal() {
    // Leaves the source's link alone if it belongs to another proxy.
    if (principal && principal->Proxy() == this) principal->SetProxy({});
    principal = nullptr;
}

}  // namespace quib
