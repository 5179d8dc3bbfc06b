#pragma once

#include "core/objects/Containers.h"

namespace quib {

/// Holds one instance of a template at a time, as a child of the given parent.
class PreviewTemplateHost {
public:
    /// Does nothing if the template is already shown. Null removes the instance.
    void ChangeTemplate(const Ref<Object>& wanted, Object& parent) {
        if (wanted == currentTemplate && (currentInstance || !wanted)) return;
        Destroy();
        currentTemplate = wanted;
        if (wanted) currentInstance = &Containers::CreateInstance(*wanted, &parent);
    }
    void Destroy() {
        if (currentInstance) {
            currentInstance->SetActive(false);  // a new instance may appear in the same frame
            currentInstance->Destroy();
        }
        currentInstance = nullptr;
    }
    Object* CurrentInstance() const { return currentInstance.Get(); }

private:
    Ref<Object> currentTemplate, currentInstance;
};

}  // namespace quib
