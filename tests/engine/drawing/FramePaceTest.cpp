/*
 * Feeds made-up clock times to a FramePace and checks the waits it returns, so the tests
 * themselves take no time.
 */
#include "engine/drawing/FramePace.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(FramePaceTest, SlowsDownFastFrames) {
    FramePace pace;
    double now = 100;
    for (int i = 0; i < 1000; ++i)
        now += 0.001 + pace.SecondsUntilNext(now, 0.0125, 0.1);
    EXPECT_NEAR(now, 112.4, 0.1);
}

TEST(FramePaceTest, LeavesADisplayAloneThatKeepsThePaceItself) {
    FramePace pace;
    for (int i = 0; i < 1000; ++i) {
        // The frame after a late one comes 1/60 - 0.015 = 0.0017 seconds later, far below 0.8/60 =
        // 0.0133, and still mustn't be made to wait.
        const double late = i % 10 == 0 ? 0.015 : 0;  // the next frame is on time again
        EXPECT_EQ(pace.SecondsUntilNext(100 + i / 60.0 + late, 0.8 / 60, 0.1), 0) << i;
    }
}

TEST(FramePaceTest, ALateFrameDoesntMakeTheOthersHurry) {
    FramePace pace;
    pace.SecondsUntilNext(100, 0.02);
    EXPECT_EQ(pace.SecondsUntilNext(105, 0.02), 0);
    EXPECT_NEAR(pace.SecondsUntilNext(105.005, 0.02), 0.015, 1e-9);
}

}  // namespace
}  // namespace engine
