#include "battle/elements/triggers/InvisiblePlayerReposition.h"

#include "battle/flow/HeroTest.h"

namespace quib {
namespace {

class InvisiblePlayerRepositionTest : public HeroTest {
protected:
    Routine Throw(Ref<InvisiblePlayerReposition> there) {
        TriggerSignal sneeze{{.sender = quib}, true};
        sneeze.canWaitOnCoroutines = true;
        there->Receive(sneeze);
        co_await AwaitIfAny(sneeze.SenderWaitCoroutine());
        hasWaitedAt = quib->MainCell()->coords;
    }
    glm::ivec2 hasWaitedAt{-1};
};

TEST_F(InvisiblePlayerRepositionTest, ItsSenderWaitsUntilTheHeroHasLanded) {
    for (const auto type : {InvisiblePlayerReposition::RepositionType::direct,
                            InvisiblePlayerReposition::RepositionType::movement}) {
        const glm::ivec2 place = quib->MainCell()->coords + glm::ivec2(0, 2);
        auto& there = Place<InvisiblePlayerReposition>(place);
        there.repositionType = type;
        there.moveSpeed = 4;
        quib->Start(Throw(&there));
        RunSeconds(3);
        EXPECT_EQ(hasWaitedAt, place);
    }
}

}  // namespace
}  // namespace quib
