#include "engine/basics/WholeFile.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(WholeFileTest, AFailedReadIsNoEmptyFile) {
    for (const char* path : {"/", "/proc/self/mem"})  // these can be opened, but not read
        EXPECT_EQ(ReadWholeFile(path), std::nullopt) << path;
    EXPECT_EQ(ReadWholeFile("/dev/null"), "");
}

}  // namespace
}  // namespace engine
