/*
 * Checks options that are read from text, found by path, multiplied into variants, stored and
 * applied. Small option types are registered here and reached through a runtime profile, whose
 * paths leave out the "Option" prefix: "Place:south/Layer:2" is the second numbered Layer of the
 * variant "south". Applying writes to a shared log, which reveals the order and has to be cleared
 * before it is checked. The last tests cover the parsing and comparison of versions.
 */
#include "engine/EngineTest.h"
#include "engine/data/Record.h"
#include "engine/scenes/Scenes.h"
#include "options/OptionHelper.h"
#include "options/OptionValues.h"
#include "options/ProfileContainer.h"
#include "options/RuntimeProfile.h"
#include "options/VersionContainer.h"

namespace quib {
namespace {

// Rain and Wind are separate bits, so "Rain, Wind" is a valid value that combines them, and Clear
// is the value without any bit.
enum class Weather { Clear = 0, Rain = 1, Wind = 2 };
BOOST_DESCRIBE_ENUM(Weather, Clear, Rain, Wind)

std::string applied;

struct OptionShine : OptionToggle {
    void Configure() override {
        defaultValue = true;
        // Puts this option after Place, which leaves its order at the default. The log of the
        // scene test relies on that.
        applyOrder = 1;
    }
    void Apply() override {
        OptionToggle::Apply();
        applied += "Shine=" + Save() + " ";
    }
};
REGISTER_OPTION(OptionShine)

struct OptionSize : OptionInt {
    void Configure() override {
        defaultValue = 5;
        minValue = 1;
        maxValue = 9;
    }
};
// Without a Configure of its own it starts at 0, which is also what unreadable text gives.
struct OptionSpeed : OptionFloat {};
struct OptionWeather : OptionEnum<Weather> {};

/// Named variants with options of their own, one of which has numbered variants.
struct OptionLayer : OptionString {
    // Variants of an array are numbered from 1 without gaps, and 0 stands for the default one.
    void Configure() override { variance = OptionVariance::Array; }
};
struct OptionPlace : OptionString {
    // Variants of a dictionary have names, and each has its own set of these children. Layer is
    // added fourth, and the test of the store finds it at index 3.
    void Configure() override {
        variance = OptionVariance::Dictionary;
        AddChild<OptionSize>("OptionSize");
        AddChild<OptionSpeed>("OptionSpeed");
        AddChild<OptionWeather>("OptionWeather");
        AddChild<OptionLayer>("OptionLayer");
    }
    void Apply() override {
        OptionString::Apply();
        applied += Path() + " ";
    }
};
REGISTER_OPTION(OptionPlace)

class OptionsTest : public EngineTest {
protected:
    // Returns "none" for a path that leads nowhere, so a failed check shows this instead of
    // crashing.
    std::string Value(std::string_view path) {
        Option* option = profile.GetOption(path);
        return option ? option->Save() : "none";
    }
    RuntimeProfile& profile = world.Part<RuntimeProfile>();
};

TEST_F(OptionsTest, TextsBecomeValuesAndAgainTexts) {
    struct Case {
        const char *option, *text, *saved;
    };
    // Text that can't be read gives the default for Size, so "7x" becomes 5, while a readable
    // number is limited to the range, so 700 becomes 9. For a toggle, empty text means the
    // default, but an unknown word means no.
    const Case cases[] = {
        {"Shine", "Y", "yes"},
        {"Shine", "maybe", "no"},
        {"Shine", "", "yes"},
        {"Place/Size", "7", "7"},
        {"Place/Size", "700", "9"},
        {"Place/Size", "7x", "5"},
        {"Place/Speed", "0.1", "0.1"},
        {"Place/Speed", "1,5", "0"},
        {"Place/Weather", "wind", "Wind"},
        {"place/weather", "Rain, Wind", "Rain, Wind"},
        {"Place", "a:b", "a:b"},
    };
    for (const Case& one : cases) {
        profile.GetOption(one.option)->Load(one.text);
        EXPECT_EQ(Value(one.option), one.saved) << one.option << " " << one.text;
    }
    profile.GetOption("Place/Weather")->Load("Snow");
    EXPECT_EQ(Value("Place/Weather"), "Clear");
    EXPECT_EQ(TakeErrors(), "Failed to parse enum value of Weather: Snow\n");
}

TEST_F(OptionsTest, PathsLeadToOptionsAndTheirVariants) {
    // The variant "north" has not been added before: asking for its path creates it.
    for (const char* path : {"Shine", "Place/Size", "Place:north", "Place:north/Layer:1"}) {
        Option* option = profile.GetOption(path);
        ASSERT_TRUE(option) << path;
        EXPECT_EQ(option->Path(), path);
    }
    // The default variant may be named explicitly, and upper or lower case makes no difference.
    EXPECT_EQ(profile.GetOption("Place:DEFAULT"), profile.GetOption("place"));
    for (const char* path : {"", "Shine/", "Nothing", "Nothing:1", "Shine:1", "Place/Nothing/Size", "Place/"})
        EXPECT_EQ(profile.GetOption(path), nullptr) << path;
}

TEST_F(OptionsTest, VariantsGoAndTheOthersMoveUp) {
    Option& layer = *profile.GetOption("Place/Layer");
    // A number beyond the end creates the next free variant, so 3, 7 and 12 become the variants 1,
    // 2 and 3. Each one is loaded with the number that was asked for, to tell them apart later.
    for (const char* number : {"3", "7", "12"})
        layer.GetVariant(number)->Load(number);
    layer.RemoveVariant(*layer.GetVariant("2"));
    ASSERT_EQ(layer.Variants().size(), 2u);
    // With the second gone, the third moves down to 2 and keeps its value "12".
    EXPECT_EQ(Value("Place/Layer:2"), "12");
    // The number 2 is taken by another variant, so the change is refused with an exception; 5 is
    // free.
    EXPECT_THROW(layer.GetVariant("1")->SetVariantParameter("2"), std::invalid_argument);
    layer.GetVariant("1")->SetVariantParameter("5");
    EXPECT_EQ(layer.GetVariant("5")->Path(), "Place/Layer:5");
    EXPECT_EQ(TakeErrors(), "");
}

TEST_F(OptionsTest, SaysWhatIsWrongWithACall) {
    Option& layer = *profile.GetOption("Place/Layer");
    // Each of these four calls is a misuse that is reported but does not throw. The messages are
    // expected in the order of the calls.
    layer.RemoveVariant(layer);
    layer.AddVariant("0");
    layer.GetVariant("1")->ClearVariants();
    profile.GetOption("Shine")->AddVariant("1");
    EXPECT_EQ(TakeErrors(),
              "Invalid call to RemoveVariant, option is not a variant of this instance.\n"
              "Cannot add variant with default parameter.\n"
              "Invalid call to ClearVariants, option is not the default variant.\n"
              "Invalid call to AddVariant, option is not variant.\n");
}

TEST_F(OptionsTest, AStoreIsLoadedAndSavedWhole) {
    profile.GetOption("Shine")->Load("no");
    profile.GetOption("Place:south")->Load("warm");
    for (const char* number : {"2", "10", "3"})
        profile.GetOption("Place:south/Layer")->GetVariant(number)->Load(number);
    EXPECT_EQ(Value("Place:south/Layer:2"), "10") << "numbered in the order in which they came";
    std::vector<OptionNode> store = profile.Save();

    // Loading replaces everything: names match in any case, unknown ones are skipped silently, and
    // variants that are not in the store disappear.
    profile.Load({{"SHINE", "yes", {}, {}}, {"Unknown", "1", {}, {}}});
    EXPECT_EQ(Value("Shine"), "yes");
    EXPECT_TRUE(profile.GetOption("Place")->Variants().empty());

    // Gaps and a wrong order, as in files written by hand.
    OptionNode& layers = store[0].variants[1].children[3];
    ASSERT_EQ(layers.variants.size(), 4u);
    // The numbers are now 12, 2 and 3 with the values "2", "10" and "3". Loading sorts them by
    // number and closes the gaps, so the value "2" ends up as variant 3.
    layers.variants[1].name = "12";
    profile.Load(store);
    EXPECT_EQ(Value("Shine"), "no");
    EXPECT_EQ(Value("Place:south"), "warm");
    EXPECT_EQ(Value("Place:south/Layer:3"), "2");
    EXPECT_EQ(profile.GetOption("Place:south/Layer")->Variants().size(), 3u);

    profile.Load({{"Place", "", {{"", "a variant without a name", {}, {}}}, {}}});
    EXPECT_TRUE(profile.GetOption("Place")->Variants().empty());
    EXPECT_EQ(TakeErrors(), "Cannot add variant without parameter.\n");
}

TEST_F(OptionsTest, TheFirstSceneBringsThemAndHasThemDone) {
    applied.clear();
    auto make = [](const std::string& name) {
        Object::Create(name).Add<ProfileContainer>([](ProfileContainer& container) {
            // The options are read while the container is being added, so they are there when it
            // applies them.
            ReadRecord({&container, container.Class()}, R"({"options": [{"name": "Shine", "value": "no"}]})",
                       "", UnknownFields::Reported);
        });
    };
    make("first");
    EXPECT_EQ(applied, "Place Shine=no ");
    make("second");
    EXPECT_EQ(TakeErrors(), "Multiple ProfileContainers loaded!\n");
    // The second container is reported and its object removed, and nothing is applied again.
    EXPECT_EQ(applied, "Place Shine=no ");
    EXPECT_FALSE(world.scenes.FindObject("second"));
}

TEST_F(OptionsTest, TheSharedObjectIsMadeWhenWanted) {
    EXPECT_EQ(OptionHelper::GetSingleton<VersionContainer>(false), nullptr);
    auto* made = OptionHelper::GetSingleton<VersionContainer>(true);
    EXPECT_EQ(OptionHelper::GetSingleton<VersionContainer>(false), made);
    // An object made on demand is placed in the first loaded scene.
    EXPECT_EQ(made->Owner().HomeScene(), world.scenes.Loaded().front());
}

TEST(VersionTest, Parses) {
    struct Case {
        const char *text, *result, *error;
    };
    // Missing parts count as 0, and the fourth is shown in brackets. One bad part discards the
    // whole version, so "1.b" does not become 1.0.0. The last number does not fit into 32 bits.
    const Case cases[] = {
        {"1.2", "1.2.0 (0)", ""},
        {" 3.0.1.12", "3.0.1 (12)", ""},
        {"-1", "0.0.0 (0)", "Version: The major version part is not a positive number: -1"},
        {"", "0.0.0 (0)", "Version: The major version part is not a positive number: "},
        {"1.b", "0.0.0 (0)", "Version: The minor version part is not a positive number: b"},
        {"1.2.", "0.0.0 (0)", "Version: The patch version part is not a positive number: "},
        {"1.2.3.4.5", "0.0.0 (0)", "Version: Too many components in input '1.2.3.4.5'"},
        {"99999999999", "0.0.0 (0)", "Version: The major version part is not a positive number: 99999999999"},
    };
    for (const Case& one : cases) {
        std::string error;
        EXPECT_EQ(Version::Parse(one.text, &error).ToString(), one.result);
        EXPECT_EQ(error, one.error);
    }
}

TEST(VersionTest, ComparesNumbersOnly) {
    // The two texts at the end are ignored. The numbers are compared from left to right as
    // numbers, so 10 is greater than 9.
    EXPECT_EQ((Version{1, 2, 3, 4, "abc", ""}), (Version{1, 2, 3, 4, "def", "main"}));
    EXPECT_GT((Version{1, 2, 3, 10, "", ""}), (Version{1, 2, 3, 9, "", ""}));
    EXPECT_GT((Version{1, 10, 0, 0, "", ""}), (Version{1, 9, 9, 9, "", ""}));
    EXPECT_FALSE(Version::Parse("0.0.0").IsDefined());
}

}  // namespace
}  // namespace quib
