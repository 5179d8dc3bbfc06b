/*
 * Ties a module's working time to its element: OnModuleEnable runs only once a CellElement is
 * found, and OnModuleDisable only after that.
 */
#include "battle/grid/field/ElementModule.h"

#include "battle/grid/field/CellElement.h"
#include "engine/fields/ComponentClass.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"

namespace quib {

void ElementModule::OnEnabled() {
    element = Get<CellElement>();
    if (!element) {
        LogError("Module {0} is missing required element CellElement (on {1})", Class().name, Owner().Name());
        return SetEnabled(false);
    }
    // Set first, so that a module that disables itself in OnModuleEnable still gets
    // OnModuleDisable.
    moduleWasEnabled = true;
    OnModuleEnable();
}

void ElementModule::OnDisabled() {
    if (std::exchange(moduleWasEnabled, false)) OnModuleDisable();
}

}  // namespace quib
