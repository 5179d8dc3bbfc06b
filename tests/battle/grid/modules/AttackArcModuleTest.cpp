/*
 * Checks that an arc towards an attacked cell is visible just as long as the attacker's mark there
 * stands for a hit. The arc is hidden and shown again rather than made anew, and it goes when its
 * archer is destroyed.
 */
#include "battle/grid/modules/AttackArcModule.h"

#include "battle/grid/BattleTest.h"

namespace quib {
namespace {

using AttackArcModuleTest = BattleTest;

TEST_F(AttackArcModuleTest, AnArcShowsTheAttackUntilItsMarksGo) {
    auto& arc = Template<ArcLine>("Arc");
    for (auto* end : {&arc.start, &arc.end})
        *end = &Object::Create("End", &arc.Owner());
    auto& archer = Place<CellElement>({1, 1}, [&](CellElement& element) {
        element.Owner().Add<AttackArcModule>([&](AttackArcModule& module) {
            module.arc = &arc;
            module.targetArcOffset = 0.5f;
        });
    });
    archer.Get<AttackArcModule>()->ShowArc(At({4, 1}));
    // The arc is looked up once and kept as a reference, so the later checks concern the same
    // object and notice its end.
    const Ref<Object> shown = grid->Owner().Find("Effects")->Children()[0].Get();
    const float above = shown->Get<ArcLine>()->end->transform.WorldPosition().z;
    EXPECT_FLOAT_EQ(above, grid->WorldPointForCell({4, 1}).z + 0.5f);
    archer.marks.MarkCell({4, 1}, {Object::Create("Mark"), MarkTag::Attack});
    // The order matters: the arc is first hidden by the corrected mark and must then come back. It
    // follows on the next frame, hence the single frame before each look.
    for (const bool isStruck : {false, true}) {
        archer.marks.Correct(At({4, 1}), isStruck);
        RunFrames(1);
        EXPECT_EQ(shown->IsActive(), isStruck) << "what is left of the attack";
    }
    // Clearing marks of another kind doesn't touch the arc. Clearing the attack marks hides it at
    // once, without a frame in between.
    archer.OnClearMarks(MarkTag::Movement);
    EXPECT_TRUE(shown->IsActive());
    archer.OnClearMarks(MarkTag::Attack);
    EXPECT_FALSE(shown->IsActive());
    archer.Get<AttackArcModule>()->ShowArc(At({3, 1}));
    EXPECT_TRUE(shown->IsActive());
    archer.Owner().Destroy();
    RunFrames(1);
    EXPECT_FALSE(shown);
}

}  // namespace
}  // namespace quib
