#pragma once

#include <map>

#include "game/platform/StorageBackend.h"

namespace quib {

/// Stores data in the preferences on the player's device.
class PrefsStorage : public Tracked, public StorageBackend {
public:
    using StorageBackend::Load;

    PrefsStorage();

    std::string Identifier() const override { return "PrefsStorage"; }

    std::shared_ptr<PlatformTask> Save(const std::string& key, std::string data) override;
    std::shared_ptr<PlatformTask> Load(const std::string& key) override;
    void Remove(const std::string& key) override;
    void Flush() override;

private:
    void FinishSave(int number, bool isWritten);

    std::map<int, std::shared_ptr<PlatformTask>> saving;  // keyed by the number of the flush
};

}  // namespace quib
