#pragma once

#include <string>
#include <string_view>

#include "core/Engine.h"

namespace engine {
class UiText;
}

namespace quib {

/// A line of the stats.
class StatsModule {
public:
    virtual ~StatsModule() = default;

    virtual void Start(UiText& text) = 0;
    /// Called about once a second, with the real seconds and frames since the last call.
    virtual void Update(UiText& /*text*/, double /*seconds*/, int /*frames*/) {}
};

class FpsModule : public StatsModule {
public:
    void Start(UiText& text) override;
    void Update(UiText& text, double seconds, int frames) override;

private:
    double minFps = 0, maxFps = 0;  // 0: not measured yet
};

/// The current decisions of the frame-rate governor.
class GovernorModule : public StatsModule {
public:
    void Start(UiText& text) override { Update(text, 0, 0); }
    void Update(UiText& text, double seconds, int frames) override;
};

class MemoryModule : public StatsModule {
public:
    void Start(UiText& text) override { Update(text, 0, 0); }
    void Update(UiText& text, double seconds, int frames) override;
};

class GraphicsModule : public StatsModule {
public:
    void Start(UiText& text) override;
};

class DeviceModule : public StatsModule {
public:
    void Start(UiText& text) override;
};

/// Such as "1.50 GB". Negative if unknown.
std::string FormatSize(int megabytes);

}  // namespace quib
