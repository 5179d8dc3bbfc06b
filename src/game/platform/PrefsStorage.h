#pragma once

#include <map>

#include "game/platform/StorageBackend.h"

namespace quib {

/// The preferences on the player's own device.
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

    std::map<int, std::shared_ptr<PlatformTask>> saving;  // by the number of the flush
};

}  // namespace quib
