/*
 * Checks the spare collections: the array pool, the thin list, the list of mixed classes, the
 * pooled set and copies, and the helpers for removing and joining. Apart from the JSON test they
 * need no engine and look only at contents, order, sizes and the exceptions for bad indices.
 */
#include "core/collections/PooledList.h"
#include "engine/EngineTest.h"
#include "spare/collections/ArrayPool.h"
#include "spare/collections/Lists.h"
#include "spare/collections/PolyList.h"
#include "spare/collections/PooledCopies.h"
#include "spare/collections/PooledHashSet.h"
#include "spare/collections/ThinList.h"

namespace quib {
namespace {

TEST(CollectionsTest, GivesTheShortestThatIsLongEnough) {
    // A type of its own gives the test a pool that no other code has put arrays into.
    struct Cell {};
    // The pool is still empty, so a new array is made, twice as long as asked for.
    EXPECT_EQ(ArrayPool<Cell>::Get(10).size(), 20);
    for (int length : {8, 32, 16})
        ArrayPool<Cell>::Return(std::vector<Cell>(length));
    // Exact matters only for new arrays; a pooled one of 16 is still taken for 9. It leaves the
    // pool, so the next calls get 8 and then 32, and the last one has to make its own.
    EXPECT_EQ(ArrayPool<Cell>::Get(9, ArraySize::Exact).size(), 16);
    EXPECT_EQ(ArrayPool<Cell>::Get(1).size(), 8);
    EXPECT_EQ(ArrayPool<Cell>::Get(1).size(), 32);
    EXPECT_EQ(ArrayPool<Cell>::Get(1, ArraySize::Exact).size(), 1);
}

TEST(ThinListTest, KeepsItsItemsInFront) {
    ThinList<int> list;
    for (int i = 0; i < 9; ++i)
        list.Add(i);
    EXPECT_EQ(list.Capacity(), 16);
    list.Insert(1, 10);
    list.RemoveAt(9);
    EXPECT_TRUE(list.Remove(0));
    EXPECT_FALSE(list.Contains(8));
    // After Insert the list is 0, 10, 1 to 8. RemoveAt(9) takes the 8 and Remove(0) the item 0,
    // which leaves eight items.
    EXPECT_EQ(std::vector<int>(list.begin(), list.end()), (std::vector{10, 1, 2, 3, 4, 5, 6, 7}));
    // The slot behind the last item is cleared and keeps no old value.
    EXPECT_EQ(list.array[8], 0);
    std::vector<int> other(9);
    list.CopyTo(other, 1);
    EXPECT_EQ(other, (std::vector{0, 10, 1, 2, 3, 4, 5, 6, 7}));
    EXPECT_THROW(list.CopyTo(other, 2), std::out_of_range);
    // Index 8 is within the capacity of 16 but not within the eight items, and the count is what
    // matters.
    EXPECT_THROW(list[8], std::out_of_range);
    EXPECT_THROW(list.Insert(9, 1), std::out_of_range);
    EXPECT_THROW(list.SetCapacity(7), std::out_of_range);
}

class Fruit {
public:
    virtual ~Fruit() = default;
    int weight = 0;
    BOOST_DESCRIBE_CLASS(Fruit, (), (weight), (), ())
};
class Apple : public Fruit {
public:
    std::string color;
    BOOST_DESCRIBE_CLASS(Apple, (Fruit), (color), (), ())
};
REGISTER_VALUE(Fruit, Fruit)
REGISTER_VALUE(Apple, Fruit)

class PolyListTest : public EngineTest {};

TEST_F(PolyListTest, KeepsTheClassesOfItsItems) {
    PolyList<Fruit> fruits;
    Apple red;
    red.weight = 3;
    red.color = "red";
    fruits.list = {red, nullptr, Fruit()};
    std::string text = ToJson(fruits);
    PolyList<Fruit> read;
    FromJson(read, text, "basket");
    ASSERT_EQ(read.list.size(), 3);
    EXPECT_EQ(dynamic_cast<Apple&>(*read.list[0]).color, "red");
    EXPECT_FALSE(read.list[1]);

    // Both names have five letters, so six characters are replaced, including the quote. The class
    // is now unknown, but the weight must still be read.
    text.replace(text.find("\"Apple"), 6, "\"Peach");
    FromJson(read, text, "basket");
    EXPECT_EQ(read.list[0]->weight, 3);
    EXPECT_EQ(TakeErrors(), "PolyList: Type 'Peach' not found. Falling back to base type 'Fruit'\n");
}

TEST(PooledHashSetTest, HoldsEachOnce) {
    PooledHashSet<int> set;
    for (int item : {3, 1, 3, 2, 1})
        set.insert(item);
    EXPECT_FALSE(set.insert(2));
    // The order is that of the first insertion; the second 3 and 1 change nothing.
    EXPECT_EQ(ToPooledList(set), (std::vector{3, 1, 2}));
    set.clear();
    EXPECT_TRUE(set.insert(2));
    EXPECT_EQ(ToPooledList(set), std::vector{2});
}

TEST(PooledCopiesTest, HoldWhatASequenceHolds) {
    const std::vector<std::pair<std::string, int>> pairs = {{"b", 1}, {"a", 2}, {"b", 3}};
    auto dictionary = ToPooledDictionary(pairs);
    EXPECT_EQ(dictionary.size(), 2);
    // For a key that occurs twice the later value wins.
    EXPECT_EQ(dictionary["b"], 3);
    EXPECT_EQ(ToPooledDictionary(std::map<int, char>{{7, 'x'}})[7], 'x');
    EXPECT_EQ(ToPooledHashSet(std::vector{3, 1, 3}).size(), 2);
}

TEST(ListsTest, RemovesFromTheEnd) {
    std::vector<int> numbers = {1, 2, 3};
    RemoveAt(numbers, FromEnd{1});
    // Counted from the end, 1 is the last item. After it is gone, 2 means the first of {1, 2},
    // which leaves the 2.
    RemoveAt(numbers, FromEnd{2});
    EXPECT_EQ(numbers, std::vector{2});
    EXPECT_THROW(RemoveAt(numbers, FromEnd{2}), std::out_of_range);
}

TEST(ListsTest, JoinsTextsWithASeparatorBetweenThem) {
    const std::vector<std::string> names = {"Quib", "", "Tessik"};
    // An empty text is still an item and keeps its separators.
    EXPECT_EQ(Join(names), "Quib, , Tessik");
    EXPECT_EQ(Join(std::span(names).first(1), "\n- "), "Quib");
    EXPECT_EQ(Join({}), "");
}

}  // namespace
}  // namespace quib
