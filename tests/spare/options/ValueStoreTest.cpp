/*
 * Tests the tree of named values in which options are stored, and the profile that loads its
 * options from such a store and saves them to it. Told turns a tree into one short line, so that
 * whole trees can be compared at a glance. The fixture's store serves the tests of saving and of
 * changes, and is copied where a profile needs one to work on. The last test is about an option
 * whose value is an asset, loaded by its path.
 */
#include "spare/options/ValueStore.h"

#include "engine/FileTest.h"
#include "engine/data/Record.h"
#include "engine/drawing/Material.h"
#include "spare/options/OptionAsset.h"
#include "spare/options/OptionCapabilities.h"
#include "spare/options/StoredProfile.h"

namespace quib {
namespace {

struct OptionShelf : OptionString {
    void Configure() override { variance = OptionVariance::Array; }
};
struct OptionRoom : OptionString {
    // Has to be known at compile time, as the static_assert about this class reads it.
    static constexpr auto Capabilities = OptionCapabilities::PresetOptionOnly;
    void Configure() override {
        defaultValue = "tidy";
        AddChild<OptionShelf>("OptionShelf");
    }
    void Apply() override {
        OptionString::Apply();
        ++timesApplied;
    }
    int timesApplied = 0;
};
REGISTER_OPTION(OptionRoom)

/// "R=1 [A=2 {D=3} B=4] {C=5}": variants in brackets, children in braces.
std::string Told(const OptionNode& node) {
    std::string text = node.name + "=" + node.value;
    const auto add = [&](const std::vector<OptionNode>& list, char open, char close) {
        // An empty list leaves no brackets, so a plain node is just "D=3".
        if (list.empty()) return;
        text += std::string(" ") + open;
        for (const OptionNode& one : list)
            text += (&one == &list.front() ? "" : " ") + Told(one);
        text += close;
    };
    add(node.variants, '[', ']');
    add(node.children, '{', '}');
    return text;
}

std::string Told(const ValueStore& store) {
    std::string text;
    for (const OptionNode& root : store.Options())
        text += Told(root) + "; ";
    return text;
}

class ValueStoreTest : public FileTest {
protected:
    ValueStoreTest() {
        auto& root = store.AddRoot("R", "1");
        // AddVariant returns the new node, so D becomes a child of A and not of the root. The
        // whole is "R=1 [A=2 {D=3} B=4] {C=5}".
        root.AddVariant("A", "2").AddChild("D", "3");
        root.AddVariant("B", "4");
        root.AddChild("C", "5");
    }
    ValueStore store;
};

TEST_F(ValueStoreTest, IsStoredAsTwoLists) {
    const std::string whole = "R=1 [A=2 {D=3} B=4] {C=5}; ";
    std::string text = ToJson(store);
    std::string order;
    // Picks the first letter of each name in the order of the text. The key with its colon has 7
    // characters, so the next quote from there on opens the value.
    for (size_t at = 0; (at = text.find("\"name\":", at)) != std::string::npos; ++at)
        order += text[text.find('"', at + 7) + 1];
    // After the root come its variants A and B, then D, which belongs to A, and then the root's
    // own child C. Reading relies on this order and on the counts.
    EXPECT_EQ(order, "RABDC") << text;
    ValueStore read;
    FromJson(read, text, "store");
    EXPECT_EQ(Told(read), whole);
    EXPECT_FALSE(read.IsDirty(false));
    EXPECT_EQ(Told(store), whole);

    const size_t count = text.find("\"numVariants\":") + 14;
    // The first count in the text is the root's. With 99999 it claims the whole list A, B, D, C as
    // variants, and nothing is left for the children of A or of the root.
    text.replace(count, text.find_first_of(",\n}", count) - count, "99999");
    FromJson(read, text, "store");
    EXPECT_EQ(Told(read), "R=1 [A=2 B=4 D=3 C=5]; ") << "a wrong count ends with the list";
}

TEST_F(ValueStoreTest, KnowsWhetherItWasChanged) {
    // With true the question also clears the mark, with false it leaves it. A new store counts as
    // changed, one just read from text doesn't.
    EXPECT_TRUE(store.IsDirty(true));
    ValueStore::Node& deep = *store.GetRoot("r")->GetVariant("a")->GetChild("d");
    // Neither setting the same value nor removing a child that isn't there is a change.
    deep.SetValue("3");
    store.GetRoot("R")->RemoveChild("nothing");
    EXPECT_FALSE(store.IsDirty(false));
    deep.AddChild("E");
    EXPECT_FALSE(store.Clone().IsDirty(false));
    // A child added three levels down marks the whole store, while a clone of it starts unmarked.
    EXPECT_TRUE(store.IsDirty(false));
    EXPECT_TRUE(store.IsDirty(true));
    EXPECT_FALSE(store.IsDirty(false));
    EXPECT_EQ(store.GetRoot(""), nullptr);
    EXPECT_EQ(store.GetRoot("R")->ToString(),
              "[RootNode R = 1, children = 1, variants = 2, isDirty = false]");
}

TEST_F(ValueStoreTest, NumbersInTheOrderThatPeopleExpect) {
    ValueStore::Node node("Shelf");
    for (const char* name : {"10", "2", "0"})
        node.AddVariant(name, name);
    // Sorts by number, since as text "10" would come before "2", and then closes the gaps. The
    // values keep the old names: 0, 2, 10 become 0, 1, 2.
    node.NumberVariantsSequentially();
    EXPECT_EQ(Told(node.Option()), "Shelf= [0=0 1=2 2=10]");
}

TEST_F(ValueStoreTest, AProfileKeepsItsOptionsInAStore) {
    // Leaves out options that are registered elsewhere, so the count of one and the exact text of
    // the store hold.
    const auto onlyRoom = [](const Option& option) { return option.Name() == "Room"; };
    StoredProfile profile(nullptr, onlyRoom);
    ASSERT_EQ(profile.Options().size(), 1);
    profile.GetOption("Room/Shelf:1")->Load("books");
    auto edited = std::make_shared<ValueStore>(store);
    // Room gets no value here and falls back to its default. Variant 7 becomes number 1, after the
    // shelf's own number 0, and takes the place of "books".
    edited->AddRoot("room").GetOrCreateChild("Shelf").AddVariant("7", "nobody's");
    profile.SetStore(edited);
    EXPECT_EQ(profile.GetOption("Room")->Save(), "tidy");
    EXPECT_EQ(profile.GetOption("Room/Shelf:1")->Save(), "nobody's") << "renumbered";

    profile.GetOption("Room")->Load("messy");
    profile.SetStore(edited);
    EXPECT_EQ(profile.GetOption("Room")->Save(), "messy") << "the same store isn't loaded again";
    profile.SaveToStore(false);
    edited->GetRoot("Room")->AddChild("Stairs", "up");
    profile.CleanStore();
    // Cleaning drops what no option of the profile answers to: the root R and the child Stairs.
    // The root keeps its spelling "room", as names are found regardless of case.
    EXPECT_EQ(Told(*edited), "room=messy {Shelf= [0= 1=nobody's]}; ");

    profile.Clear();
    EXPECT_EQ(profile.GetOption("Room")->Save(), "tidy");
    EXPECT_EQ(profile.GetOption("Room/Shelf")->Variants().size(), 1);
    // Asking for shelf 1 makes it again after Clear. Applying it begins at the root, so the room's
    // own count goes up.
    profile.GetOption("Room/Shelf:1")->ApplyFromRoot();
    EXPECT_EQ(dynamic_cast<OptionRoom&>(*profile.GetOption("Room")).timesApplied, 1);
    static_assert(CapabilitiesOf<OptionRoom>() == OptionCapabilities(10));
    static_assert(CapabilitiesOf<OptionShelf>() == OptionCapabilities(14));
}

TEST_F(ValueStoreTest, AnOptionCanBeAnAsset) {
    Write("outline.json", R"({"class": "Material"})");
    OptionAsset<Material> look;
    look.Load("outline.json");
    EXPECT_TRUE(look.value);
    look.Load("");
    EXPECT_FALSE(look.value);
    // The value is empty, but the path is kept for saving.
    look.Load("lost.json");
    EXPECT_FALSE(look.value);
    EXPECT_EQ(look.Save(), "lost.json") << "saving loses nothing";
    TakeErrors();
}

}  // namespace
}  // namespace quib
