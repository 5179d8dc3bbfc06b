/*
 * Copies the version from the scene into the current world's project version and logs it.
 */
#include "options/VersionContainer.h"

#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_COMPONENT(VersionContainer)

void VersionContainer::OnEnabled() {
    Version::ProjectVersion() = version;
    LogInfo("Quib {0}", version.ToString());
}

}  // namespace quib
