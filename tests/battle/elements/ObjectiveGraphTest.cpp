/*
 * Checks how linked objectives become active, optional, hidden or reached. StartWith turns short
 * strings into objectives and signals and starts the level, Reach fulfils one, and With reads back
 * the letters in a given state. Settings of a single objective are made through Of before
 * StartWith, so that they are there when the level begins.
 */
#include "battle/elements/objectives/ObjectiveGraph.h"

#include "battle/elements/objectives/ObjectiveElement.h"
#include "battle/elements/objectives/ObjectiveFinalElement.h"
#include "battle/elements/switches/InvisibleSwitchElement.h"
#include "battle/flow/HeroTest.h"
#include "engine/input/Devices.h"
#include "input/InputManager.h"

namespace quib {
namespace {

/// Objectives with one-letter names: "ab" links a to b, and "a." leads to the end.
class ObjectiveGraphTest : public HeroTest {
protected:
    void SetUp() override {
        HeroTest::SetUp();
        end = &Place<ObjectiveFinalElement>({7, 0});
    }
    // Creates an objective at its first mention, so the order of links and settings doesn't
    // matter.
    ObjectiveElement& Of(char letter) {
        Ref<ObjectiveElement>& one = objectives[letter];
        if (!one) {
            // The entry already exists in the map here, so the first objective counts as 1 and
            // stands at {1, 7}, the eighth at {0, 7}. A ninth would share the cell of the first.
            one = &Place<ObjectiveElement>({int(objectives.size()) % 8, 7});
            one->description = letter;
        }
        return *one;
    }
    void StartWith(std::initializer_list<const char*> links) {
        for (const char* link : links) {
            if (link[1] == '.')
                Signals::ConnectSignal<ObjectiveSignal>(Of(link[0]), *end);
            else
                Signals::ConnectSignal<ObjectiveSignal>(Of(link[0]), Of(link[1]));
        }
        battle.StartLevel(*grid);
        RunFrames(2);
    }
    /// Like a signal without a particular sender.
    void Reach(char letter) {
        // The signal comes from quib, who isn't linked to the objective, so it mustn't insist on
        // all its linked senders.
        Of(letter).allConnectedTriggers = false;
        TriggerSignal signal{{.sender = quib}, true};
        Of(letter).Receive(signal);
        RunFrames(2);
    }
    // The map is sorted, so the letters come in alphabetical order. States are flags: an objective
    // can be listed as active and as optional at once, as e is below.
    std::string With(ObjectiveState state) {
        std::string letters;
        for (const auto& [letter, objective] : objectives)
            if (HasAny(objective->State(), state)) letters += letter;
        return letters;
    }

    std::map<char, Ref<ObjectiveElement>> objectives;
    Ref<ObjectiveFinalElement> end;
};

TEST_F(ObjectiveGraphTest, ObjectivesFollowEachOtherUntilTheLevelIsWon) {
    StartWith({"ab", "ac", "bd", "cd", "d.", "ae"});
    EXPECT_EQ(With(ObjectiveState::Active), "a");
    Reach('d');
    EXPECT_EQ(With(ObjectiveState::Reached), "") << "it isn't its turn";
    Reach('a');
    EXPECT_EQ(With(ObjectiveState::Active), "bce");
    EXPECT_EQ(With(ObjectiveState::Optional), "e") << "it leads nowhere";
    Reach('b');
    EXPECT_EQ(With(ObjectiveState::Active), "ce") << "d waits for both";
    Reach('c');
    EXPECT_EQ(With(ObjectiveState::Active), "de");
    EXPECT_FALSE(battle.IsLevelEnding());
    Reach('d');
    EXPECT_TRUE(battle.IsLevelEnding());
}

TEST_F(ObjectiveGraphTest, AnObjectiveCanBeginAfterAnyOfItsPredecessors) {
    // Now c alone is enough for d, although b is still open, hence "bd".
    Of('d').allAncestorObjectives = false;
    StartWith({"ab", "ac", "bd", "cd", "d."});
    Reach('a');
    Reach('c');
    EXPECT_EQ(With(ObjectiveState::Active), "bd");
}

TEST_F(ObjectiveGraphTest, ObjectivesAfterAHiddenOneAreHiddenToo) {
    Of('b').hidden = true;
    StartWith({"ab", "bc", "c."});
    EXPECT_TRUE(Of('b').IsHidden() && Of('c').IsHidden());
    Reach('a');
    // Reaching a reveals c along with b, although c has yet to wait for its turn.
    EXPECT_FALSE(Of('b').IsHidden() || Of('c').IsHidden());
}

TEST_F(ObjectiveGraphTest, WhatIsForOtherControlsCountsAsReached) {
    Of('a').inputs = InputTypeMask::Gamepad;
    Make<InputManager>("Input");
    TakeErrors();  // it has no keys
    auto& devices = world.Part<Devices>();
    // The touch comes before the start, so the level begins with a touch screen in use and skips
    // what is for gamepads.
    devices.FingerDown(0, {0, 0});
    RunFrames(1);
    StartWith({"ab", "b."});
    EXPECT_EQ(With(ObjectiveState::Reached), "a");
    EXPECT_EQ(With(ObjectiveState::Active), "b");
}

TEST_F(ObjectiveGraphTest, SeveralStartObjectivesAreAnError) {
    // Nothing leads to x, nor to a, so there are two beginnings.
    Of('x');
    StartWith({"a."});
    EXPECT_NE(TakeErrors().find("Multiple start objectives"), std::string::npos);
}

TEST_F(ObjectiveGraphTest, AnObjectiveNeedsASignalFromEachLinkedSender) {
    auto& one = Place<InvisibleSwitchElement>({0, 0});
    auto& other = Place<InvisibleSwitchElement>({1, 0});
    Signals::ConnectSignal<TriggerSignal>(one, Of('a'));
    Signals::ConnectSignal<TriggerSignal>(other, Of('a'));
    StartWith({"a."});
    one.Switch(true);
    // Switching off takes the signal back: although both have sent one, one is missing at the
    // first check.
    one.Switch(false);
    other.Switch(true);
    EXPECT_EQ(Of('a').RemainingTriggers(), 1);
    EXPECT_EQ(With(ObjectiveState::Reached), "");
    one.Switch(true);
    EXPECT_EQ(With(ObjectiveState::Reached), "a");
}

}  // namespace
}  // namespace quib
