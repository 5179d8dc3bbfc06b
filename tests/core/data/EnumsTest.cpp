#include "core/data/Enums.h"

#include "engine/EngineTest.h"

namespace quib {
namespace {

enum class Rooms { Cellar = 1, Attic = 2 };
BOOST_DESCRIBE_ENUM(Rooms, Cellar, Attic)

TEST(EnumsTest, OnlyNamedValuesAreDefined) {
    EXPECT_TRUE(IsDefined(Rooms::Attic));
    EXPECT_FALSE(IsDefined(Rooms(3)));
}

}  // namespace
}  // namespace quib
