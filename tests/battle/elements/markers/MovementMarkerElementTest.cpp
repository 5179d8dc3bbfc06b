/*
 * Checks that a movement marker finds its element, moves it by walking or at once, and takes the
 * move back. MarkerCoroutine carries the move out; Reset returns the hero to the cell and
 * direction he had before, even halfway through a walk or after several markers.
 */
#include "battle/elements/markers/MovementMarkerElement.h"

#include "battle/flow/HeroTest.h"
#include "core/objects/TargetMarkerId.h"

namespace quib {
namespace {

using MovementMarkerElementTest = HeroTest;

/// Skipping a dialogue restores everybody's position.
TEST_F(MovementMarkerElementTest, ADialogueMovesAHeroAndAStoppedOnePutsHimBack) {
    // The return type is spelled out, since the lambda would otherwise return a copy of the
    // marker.
    auto mark = [&](glm::ivec2 coords, bool teleport) -> MovementMarkerElement& {
        auto& marker = Place<MovementMarkerElement>(coords);
        marker.target = MovementMarkerElement::MovementTarget::Quib;
        marker.teleport = teleport;
        marker.faceDirectionAfter = {1, 0};
        return marker;
    };
    auto& first = mark({5, 3}, false);
    auto& second = mark({0, 0}, true);
    TakeErrors();  // the markers have no names, which dialogues would need
    quib->Start(first.MarkerCoroutine());
    EXPECT_EQ(quib->MainCell()->coords, glm::ivec2(2, 2)) << "he walks";
    RunSeconds(2);
    EXPECT_EQ(quib->MainCell()->coords, glm::ivec2(5, 3));
    EXPECT_EQ(quib->Direction(), glm::ivec2(1, 0));
    quib->Start(second.MarkerCoroutine());
    // No frame has run since the start, so a teleport is done at once.
    EXPECT_EQ(quib->MainCell()->coords, glm::ivec2(0, 0));
    EXPECT_EQ(quib->Owner().transform.LocalPosition(), grid->LocalPointForCell({0, 0}));
    // The second marker took him from (5, 3). If each simply restored what it had found, this
    // order would leave him there.
    first.Reset();
    second.Reset();
    EXPECT_EQ(quib->MainCell()->coords, glm::ivec2(2, 2)) << "not where the first one led";
    EXPECT_EQ(quib->Direction(), glm::ivec2(0, 1));
}

TEST_F(MovementMarkerElementTest, AHeroIsAlsoPutBackWhileHeStillWalks) {
    auto& marker = Place<MovementMarkerElement>({5, 3});
    TakeErrors();
    marker.target = MovementMarkerElement::MovementTarget::Quib;
    marker.speed = 4;
    marker.faceDirectionAfter = {1, 0};
    for (const float seconds : {0.3f, 0.9f}) {  // in his first and second step
        marker.Start(marker.MarkerCoroutine());
        RunSeconds(seconds);
        marker.Reset();
        // Long enough for a walk that had not been stopped to show itself.
        RunSeconds(3);
        EXPECT_EQ(quib->MainCell()->coords, glm::ivec2(2, 2));
        EXPECT_EQ(quib->Owner().transform.LocalPosition(), grid->LocalPointForCell({2, 2}));
        EXPECT_EQ(quib->Direction(), glm::ivec2(0, 1));
    }
}

TEST_F(MovementMarkerElementTest, FindsTheElementToMove) {
    using Target = MovementMarkerElement::MovementTarget;
    auto& runner = Place<MovingElement>({7, 7});
    runner.Owner().Add<TargetMarkerId>([](TargetMarkerId& name) { name.targetMarkerId = "runner"; });
    auto& marker = Place<MovementMarkerElement>({5, 3});
    TakeErrors();
    // Stays set for all three targets, but must count for the last one alone.
    marker.targetMarkerId = "runner";
    // The first pair names its type, from which that of the braced ones follows.
    for (const auto& [target, expected] : {std::pair<Target, MovingElement*>(Target::Quib, quib.Get()),
                                           {Target::Zendri, guest.Get()},
                                           {Target::TargetMarkerId, &runner}}) {
        marker.target = target;
        EXPECT_EQ(marker.GetTargetElement(), expected) << int(target);
    }
}

}  // namespace
}  // namespace quib
