/*
 * Checks that Quib ends up where a reposition trigger sends him, whether he is set there directly
 * or moves there, and that his earlier path does not carry him off again. The trigger is signalled
 * in three situations: by a routine that waits for the landing, before a planned turn, and by a
 * button in the middle of his walk.
 */
#include "battle/elements/triggers/InvisiblePlayerReposition.h"

#include "battle/elements/switches/SwitchElement.h"
#include "battle/flow/HeroTest.h"

namespace quib {
namespace {

class InvisiblePlayerRepositionTest : public HeroTest {
protected:
    // Writes down Quib's cell only after the wait, so a wait that ends too early leaves a cell
    // from before the landing.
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
        // Each round aims two cells further, first at (2, 4) and then at (2, 6), so the cell noted
        // in the first round cannot pass for the second.
        const glm::ivec2 place = quib->MainCell()->coords + glm::ivec2(0, 2);
        auto& there = Place<InvisiblePlayerReposition>(place);
        there.repositionType = type;
        there.moveSpeed = 4;
        quib->Start(Throw(&there));
        RunSeconds(3);
        EXPECT_EQ(hasWaitedAt, place);
    }
}

TEST_F(InvisiblePlayerRepositionTest, AHeroMovedBeforeHisTurnDoesNotGoBackToHisPath) {
    // Unless the move cancels this path, it leads him to (2, 6).
    Plan(*quib, {{0, 1}, {0, 1}, {0, 1}, {0, 1}});
    const auto& reserve = *quib->GetBuff<StepsBuff>();
    const int before = reserve.ExtraSteps();
    TriggerSignal pulse{{.sender = guest}, true};
    Place<InvisiblePlayerReposition>({5, 1}).Receive(pulse);
    EndTurn();
    EXPECT_EQ(quib->MainCell()->coords, glm::ivec2(5, 1));
    EXPECT_EQ(reserve.ExtraSteps(), before + 1) << "he has kept the step that he didn't need";
}

/// The new way may lead across the button that he is just stepping on.
TEST_F(InvisiblePlayerRepositionTest, AHeroMovedOnHisWayStaysThere) {
    Object& pressed = Object::Create("pressed", &grid->Owner());
    auto& button = Object::Create("button", &grid->Owner()).Add<SwitchElement>([&](SwitchElement& button) {
        button.trigger = SwitchElement::TriggerType::InstantTrigger;
        button.activeObject = &pressed;
    });
    At({2, 4}).AddElement(button);
    auto& there = Place<InvisiblePlayerReposition>({2, 7});
    Signals::ConnectSignal<TriggerSignal>(button, there);
    there.moveSpeed = 12;
    for (const auto type : {InvisiblePlayerReposition::RepositionType::direct,
                            InvisiblePlayerReposition::RepositionType::movement}) {
        there.repositionType = type;
        At({2, 2}).AddElement(*quib);
        // The path would end at (2, 5), but the button at (2, 4) sends him to (2, 7) while a step
        // is still left.
        Plan(*quib, {{0, 1}, {0, 1}, {0, 1}});
        EndTurn();
        EXPECT_EQ(quib->MainCell()->coords, glm::ivec2(2, 7));
        EXPECT_EQ(quib->Owner().transform.LocalPosition(), grid->LocalPointForCell({2, 7}));
        EXPECT_FALSE(pressed.IsActive());
    }
}

}  // namespace
}  // namespace quib
