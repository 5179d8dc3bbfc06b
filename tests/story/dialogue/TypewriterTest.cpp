/*
 * Types texts in steps of a tenth of a second and compares what is visible and heard after each
 * step. The fixture turns a run into one string, such as 1* 2 3, so one comparison covers letters,
 * pauses and sounds. The style stays with the fixture, so effects set early in a test still apply
 * to its later texts.
 */
#include "story/dialogue/Typewriter.h"

#include "engine/EngineTest.h"
#include "presentation/audio/SoundDef.h"

namespace quib {
namespace {

class TypewriterTest : public EngineTest {
protected:
    /// The number of visible letters after each 0.1 s, at ten letters a second.
    std::string Type(std::string_view text, std::vector<Typewriter::Span> spans = {}) {
        typewriter.Begin(text, style, {.lettersPerSecond = 10, .voice = &voice, .spans = std::move(spans)});
        std::string seen;
        // The step is a little over 0.1 s so that rounding can't make a letter late, and 40 steps
        // end a run that never gets done.
        for (int tenth = 0; tenth < 40 && !typewriter.IsDone(); ++tenth) {
            const auto heard = typewriter.Advance(0.1001f);
            seen += std::to_string(typewriter.Visible());
            for (const Ref<SoundDef>& sound : heard)
                seen += sound == &voice ? "*" : "!";
            seen += " ";
        }
        return seen;
    }

    TypingStyle style;
    SoundDef voice, bang;
    Typewriter typewriter;
};

TEST_F(TypewriterTest, TypesWithAVoiceAndPausesAtPunctuation) {
    EXPECT_EQ(Type("abcdefg"), "1* 2 3 4* 5 6 7* ");
    style.inlineCharactersEffects = {{", ", {}, 0.2f, false}, {"...", {}, 0.1f, true}};
    EXPECT_EQ(Type("a, b"), "1* 2 3 3 3 4* ");
    EXPECT_EQ(Type("a...b"), "1* 2 2 3 3 4 4 5* ") << "a pause after each of them";
    style.endingCharactersEffects = {{"!!", {{"loud", &voice}, {"default", &bang}}}, {"!", {}}};
    EXPECT_EQ(Type("ab!!"), "1* 2 3! 4 ") << "the sound of this speaker's profile";
    EXPECT_EQ(Type("ab!"), "1* 2 3 ") << "he has none for this";
    EXPECT_EQ(Type("ドア、"), "1* 2 3 ") << "characters, not bytes";
}

TEST_F(TypewriterTest, SomeLettersHaveASpeedOfTheirOwn) {
    // Letters 0 and 1 take 0.2 s each at five a second, so the first step shows none.
    EXPECT_EQ(Type("abcd", {{0, 2, 5}}), "0 1* 1 2 3 4* ") << "also the first ones";
    // The span may reach past the text; from letter 2 on, a step shows two.
    EXPECT_EQ(Type("abcd", {{2, 9, 20}}), "1* 2 4* ");
}

TEST_F(TypewriterTest, AHurriedPlayerSeesAllOfIt) {
    style.endingCharactersEffects = {{"!", {{"default", &bang}}}};
    Type("Go away!");
    typewriter.Begin("Go away!", style, {.lettersPerSecond = 10});
    EXPECT_EQ(typewriter.Finish(), &bang);
    EXPECT_TRUE(typewriter.IsDone());
    EXPECT_TRUE(typewriter.Advance(5).empty());
    typewriter.Begin("", style, {.lettersPerSecond = 10});
    EXPECT_TRUE(typewriter.IsDone());
}

}  // namespace
}  // namespace quib
