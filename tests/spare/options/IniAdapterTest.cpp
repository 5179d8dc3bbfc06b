/*
 * Writes trees of options as Ini text and reads them back, comparing the text as well as the tree.
 * Each line names its option by a path, with variants in square brackets and children after a dot.
 * Lines that can't be read are reported and the rest still count. A last test takes the facts
 * about a build through Json and back.
 */
#include "spare/options/IniAdapter.h"

#include "engine/EngineTest.h"
#include "engine/data/Record.h"
#include "spare/options/BuildInfo.h"

namespace quib {
namespace {

class IniAdapterTest : public EngineTest {};

TEST_F(IniAdapterTest, ReadsWhatItHasWritten) {
    // In a node the list of variants comes before the list of children. Quality has no value and
    // gets no line, but comes back through the paths of what it holds.
    std::vector<OptionNode> store = {
        {"Stats", "yes", {}, {}},
        {"Quality",
         "",
         {{"High", "2", {}, {{"Shadows", " soft ", {}, {}}}}, {"a]\"b\\", "\"", {}, {}}},
         {{"Text", "two\nStats = no", {}, {}}}}};
    const std::string text = IniAdapter::Save(store);
    // Quotes keep outer spaces, and the line break is written as an escape; as a real one it would
    // start a second line that sets Stats to no.
    EXPECT_EQ(text,
              "Stats = yes\n"
              "Quality[High] = 2\n"
              "Quality[High].Shadows = \" soft \"\n"
              "Quality[\"a]\\\"b\\\\\"] = \"\\\"\"\n"
              "Quality.Text = \"two\\nStats = no\"\n");
    std::vector<OptionNode> read;
    IniAdapter::Load(read, text);
    ASSERT_EQ(read.size(), 2);
    for (int i = 0; i < 2; ++i)
        EXPECT_TRUE(AreEqual(read[i], store[i])) << ToJson(read[i]);
}

TEST_F(IniAdapterTest, PassesOverWhatItCantRead) {
    std::vector<OptionNode> store = {{"Stats", "yes", {}, {}}};
    // Just "stats = no" counts here: case, outer spaces and the carriage return don't matter.
    // "Stats" lacks its equals sign and "Quality[High" its closing bracket.
    IniAdapter::Load(store, "# a comment\n\n  // Stats = maybe\n  stats = no  \r\nStats\nQuality[High = 1");
    ASSERT_EQ(store.size(), 1);
    EXPECT_EQ(store[0].value, "no");
    EXPECT_EQ(TakeErrors(),
              "Failed to read line in Ini file: Stats\n"
              "Failed to read line in Ini file: Quality[High = 1\n");
    EXPECT_EQ(IniAdapter::NameToPath(" Quality[High].Shadows"), "Quality:High/Shadows");
    EXPECT_EQ(IniAdapter::NameToPath("Quality High"), std::nullopt);
    EXPECT_EQ(IniAdapter::GetValue("a.b = \"c \""), "c ");
    EXPECT_EQ(IniAdapter::GetValue(R"(a = "C:\games ")"), R"(C:\games )")
        << "a backslash before another letter";
}

TEST_F(IniAdapterTest, ABuildSaysHowItWasMade) {
    BuildInfo info;
    info.version = Version::Parse("1.2");
    info.buildTime = "today";
    const BuildInfo read = BuildInfo::FromJson(info.ToJson(true));
    EXPECT_EQ(read.version, info.version);
    EXPECT_EQ(read.buildTime, "today");
}

}  // namespace
}  // namespace quib
