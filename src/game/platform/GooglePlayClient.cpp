/*
 * Queues what the bridge reports; isSignedIn changes in the queued call, just before the event,
 * and keeps its old value until then.
 */
#include "game/platform/GooglePlayClient.h"

#include "engine/frame/Tasks.h"

namespace quib {

void GooglePlayClient::SetBridge(GooglePlayBridge* value) {
    bridge = value;
    if (bridge) bridge->setListener(*this);
}

void GooglePlayClient::Report(bool nowSignedIn) {
    World::Current().tasks.CallNextFrame([this, nowSignedIn] {
        isSignedIn = nowSignedIn;
        OnSignedInOrOut(nowSignedIn);
    });
}

void GooglePlayClient::onSaveFileRead(const std::string& name, const std::string& contents) {
    // Captures copies, because the references may be gone by then.
    World::Current().tasks.CallNextFrame([this, name, contents] { OnSaveFileRead(name, contents); });
}

}  // namespace quib
