#include "spare/options/ValueStore.h"

#include "engine/FileTest.h"
#include "engine/data/Record.h"
#include "engine/drawing/Material.h"
#include "options/RuntimeProfile.h"
#include "spare/options/OptionAsset.h"

namespace quib {
namespace {

struct OptionShelf : OptionString {
    void Configure() override { variance = OptionVariance::Array; }
};
struct OptionRoom : OptionString {
    void Configure() override { AddChild<OptionShelf>("OptionShelf"); }
    void Apply() override {
        OptionString::Apply();
        ++timesApplied;
    }
    int timesApplied = 0;
};
REGISTER_OPTION(OptionRoom)

class ValueStoreTest : public FileTest {
protected:
    RuntimeProfile profile;
    Option& shelf = *profile.GetOption("Room/Shelf");
};

TEST_F(ValueStoreTest, KeepsWhatOptionsAreStillThere) {
    shelf.GetVariant("1")->Load("books");
    ValueStore store(profile.Save());
    const std::vector<OptionNode> whole = store.nodes;
    store.nodes[0].children.push_back({"Stairs", "up", {}, {}});
    store.nodes[0].children[0].variants.push_back({"7", "nobody's", {}, {}});
    store.nodes[0].children[0].value = "no shelf has it";
    store.nodes.push_back({"Garden", "green", {{"a", "b", {}, {}}}, {}});
    store.CleanStore(profile);
    ASSERT_EQ(store.nodes.size(), 1);
    EXPECT_TRUE(AreEqual(store.nodes[0], whole[0])) << ToJson(store.nodes[0]);
}

TEST_F(ValueStoreTest, KnowsWhetherItWasChanged) {
    ValueStore store(profile.Save());
    EXPECT_TRUE(store.IsDirty(true));
    EXPECT_FALSE(store.IsDirty(false));
    store.nodes[0].children[0].variants[0].value = "deep down";
    EXPECT_TRUE(store.IsDirty(false));
    EXPECT_TRUE(store.IsDirty(true));
    EXPECT_FALSE(store.IsDirty(true));
}

TEST_F(ValueStoreTest, NumbersInTheOrderThatPeopleExpect) {
    OptionNode node{"Shelf", "", {{"10", "c", {}, {}}, {"2", "b", {}, {}}, {"0", "a", {}, {}}}, {}};
    NumberVariantsSequentially(node);
    std::string all;
    for (const OptionNode& variant : node.variants)
        all += variant.name + variant.value + " ";
    EXPECT_EQ(all, "0a 1b 2c ");
}

TEST_F(ValueStoreTest, VariantsGoAndTheOthersMoveUp) {
    for (const char* name : {"1", "2", "3"})
        shelf.GetVariant(name)->Load(name);
    shelf.RemoveVariant(*shelf.FindVariant("2"));
    ASSERT_EQ(shelf.Variants().size(), 2);
    EXPECT_EQ(shelf.FindVariant("2")->Save(), "3");
    shelf.FindVariant("2")->ApplyFromRoot();
    EXPECT_EQ(dynamic_cast<OptionRoom&>(*profile.GetOption("Room")).timesApplied, 1);
    shelf.RemoveVariant(shelf);
    EXPECT_EQ(TakeErrors(), "Room/Shelf: that is no variant of this option\n");
}

TEST_F(ValueStoreTest, ARenamedVariantMovesToItsPlace) {
    for (const char* name : {"1", "2", "3"})
        shelf.GetVariant(name)->Load(name);
    Option& first = *shelf.FindVariant("1");
    first.SetVariantParameter("3");
    EXPECT_EQ(TakeErrors(), "A variant with parameter '3' already exists.\n");
    first.SetVariantParameter("12");
    EXPECT_EQ(first.Path(), "Room/Shelf:3");
    EXPECT_EQ(shelf.FindVariant("1")->Save(), "2");
    shelf.SetVariantParameter("4");
    EXPECT_EQ(TakeErrors(), "Room/Shelf: only variants have other names\n");
}

TEST_F(ValueStoreTest, AnOptionCanBeAnAsset) {
    Write("outline.json", R"({"class": "Material"})");
    OptionAsset<Material> look;
    look.Load("outline.json");
    EXPECT_TRUE(look.value);
    EXPECT_EQ(look.Save(), "outline.json");
    look.Load("");
    EXPECT_FALSE(look.value);
    EXPECT_EQ(look.Save(), "");
}

}  // namespace
}  // namespace quib
