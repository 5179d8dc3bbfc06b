/*
 * Reduces a stream of numbers to an average behind a common interface, either over everything
 * since the last reset or over a sliding window. Values go in through Ingest, and the result can
 * be read at any time; it is 0 while there are none. The first kind stores just a mean and a
 * count, the second keeps its samples and adds them up on each reading.
 */
#pragma once

#include <algorithm>
#include <deque>
#include <numeric>

#include "core/Engine.h"

namespace quib {

/// Reduces many numbers to one.
class IAggregateValue {
public:
    virtual ~IAggregateValue() = default;
    virtual void Ingest(float value) = 0;
    virtual void Reset() = 0;
    virtual float CurrentValue() const = 0;
};

/// The average of all values.
class CumulativeAverage : public IAggregateValue {
public:
    // Moves the mean by the new value's share, without a growing sum: after 2 and 4 it is 3, and 9
    // adds (9 - 3) / 3, giving 5.
    void Ingest(float value) override { average += (value - average) / float(++samples); }
    void Reset() override { *this = {}; }
    float CurrentValue() const override { return average; }

private:
    float average = 0;
    unsigned samples = 0;
};

/// The average of the latest values.
class RollingAverage : public IAggregateValue {
public:
    explicit RollingAverage(int windowSize) { SetWindowSize(windowSize); }

    int WindowSize() const { return windowSize; }
    void SetWindowSize(int value) {
        // With a window of 0, each value would be dropped as soon as it arrived.
        windowSize = std::max(value, 1);
        DropOldest();
    }
    void Ingest(float value) override {
        samples.push_back(value);
        DropOldest();
    }
    void Reset() override { samples.clear(); }
    float CurrentValue() const override {
        return samples.empty()
                   ? 0
                   : std::accumulate(samples.begin(), samples.end(), 0.0f) / float(samples.size());
    }

private:
    // A loop, because a smaller window can make several samples surplus at once.
    void DropOldest() {
        while (int(samples.size()) > windowSize)
            samples.pop_front();
    }

    int windowSize = 1;
    std::deque<float> samples;
};

}  // namespace quib
