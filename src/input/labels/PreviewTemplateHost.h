#pragma once

#include "core/objects/Containers.h"

namespace quib {

/// Shows one copy of a template at a time, in the middle of its parent.
class PreviewTemplateHost {
public:
    /// Asking for the same one again changes nothing while its copy lives; none removes it.
    void ChangeTemplate(const Ref<Object>& wanted, Object& parent) {
        if (wanted == currentTemplate && (currentInstance || !wanted)) return;
        Destroy();
        currentTemplate = wanted;
        if (wanted) currentInstance = &Containers::CreateInstance(*wanted, &parent);
    }
    void Destroy() {
        if (currentInstance) {
            currentInstance->SetActive(false);  // the next one may come in the same frame
            currentInstance->Destroy();
        }
        currentInstance = nullptr;
    }
    Object* CurrentInstance() const { return currentInstance.Get(); }

private:
    Ref<Object> currentTemplate, currentInstance;
};

}  // namespace quib
