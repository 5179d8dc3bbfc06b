/*
 * Opens the general store page through the application, or does nothing without an address.
 */
#include "game/catalog/StoreLink.h"

#include "core/Engine.h"
#include "engine/frame/Application.h"
#include "engine/frame/World.h"

namespace quib {

void StoreLink::Open() const {
    if (CanOpen()) World::Current().Part<Application>().OpenWebPage(generalUrl);
}

}  // namespace quib
