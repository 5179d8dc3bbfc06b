#pragma once

#include <limits>
#include <string>

#include "workshop/stats/Stats.h"

namespace quib {

class Stats::FPS : public Stats::IModule {
public:
    void Start(UiText& text) override;
    void Update(UiText& text, double seconds, int frames) override;

private:
    double minFps = std::numeric_limits<double>::infinity(), maxFps = 0;
};

class Stats::Memory : public Stats::IModule {
public:
    void Start(UiText& text) override { Update(text, 0, 0); }
    void Update(UiText& text, double seconds, int frames) override;
};

class Stats::DeviceInfo : public Stats::IModule {
public:
    void Start(UiText& text) override;
};

class Stats::GraphicsInfo : public Stats::IModule {
public:
    void Start(UiText& text) override;
};

/// The current decisions of the frame-rate governor.
class StatsInfo : public Stats::IModule {
public:
    void Start(UiText&) override {}
    void Update(UiText& text, double seconds, int frames) override;
};

/// Such as "1.50 GB". Negative if unknown. The format gets the number and the unit, from gigabytes on.
std::string FormatSize(int megabytes, std::string_view format = "{:.2f} {}");

}  // namespace quib
