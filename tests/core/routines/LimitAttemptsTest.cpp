/*
 * Checks a loop that counts attempts from 0 and throws when one more than the limit is asked for.
 */
#include "core/routines/LimitAttempts.h"

#include <gtest/gtest.h>

namespace quib {
namespace {

TEST(LimitAttemptsTest, ThrowsOnlyAtTheAttemptAfterTheLast) {
    const LimitAttempts attempts = LimitAttempts::To(3, "x");
    // Leaving during the last attempt, number 2, is no failure. The full loop below adds 1 + 2 + 3
    // before it throws.
    for (int attempt : attempts)
        if (attempt == 2) break;

    int sum = 0;
    try {
        for (int attempt : attempts)
            sum += attempt + 1;
        ADD_FAILURE();
    } catch (const std::exception& error) {
        EXPECT_STREQ(error.what(), "Reached number of max attempts x (3)");
    }
    EXPECT_EQ(sum, 6);
    EXPECT_THROW(LimitAttempts::To(0, "x").begin(), std::runtime_error);
}

}  // namespace
}  // namespace quib
