/*
 * Checks that fields packed into a stream bit by bit come back unchanged, and that bad widths and
 * lengths raise exceptions. Written runs a writer and returns its bytes, which are compared
 * literally or given to a BitReader. The reader has to ask for the same widths in the same order,
 * because the widths are not stored. Further tests cover references to objects by name and the
 * listing of enum flags.
 */
#include <sstream>

#include "engine/EngineTest.h"
#include "spare/data/BinaryRecords.h"
#include "spare/data/EnumValues.h"

namespace quib {
namespace {

template <class Write>
std::string Written(Write write) {
    // The writer must be gone before the text is taken: ten bits have to come out as two whole
    // bytes, with no call here to flush them.
    std::ostringstream stream;
    {
        BitWriter writer(stream);
        write(writer);
    }
    return stream.str();
}

TEST(BitStreamTest, PacksTheHighestBitFirst) {
    EXPECT_EQ(Written([](BitWriter& writer) {
                  for (bool bit : {true, false, true})
                      writer.WriteBit(bit);
                  // The bits 101 are padded to 1010 0000, which is 0xA0. The int starts at the
                  // next whole byte, lowest byte first.
                  writer.Write(0x01020304);
              }),
              "\xA0\x04\x03\x02\x01");
    // 11111 and 00000 fill 0xF8 and a second byte. The expected string needs its length because it
    // contains a null.
    EXPECT_EQ(Written([](BitWriter& writer) {
                  writer.WriteBits(0x1F, 5);
                  writer.WriteBits(0, 5);
              }),
              std::string("\xF8\0", 2));
    // 300 is 10 0101100 in binary: the low seven bits go first with the continuation bit set,
    // 0xAC, then 0x02.
    EXPECT_EQ(Written([](BitWriter& writer) { Write7BitEncodedInt(writer, 300); }), "\xAC\x02");
    // A negative number counts as 32 unsigned bits: four groups of seven, then the last four bits
    // as 0x0F.
    EXPECT_EQ(Written([](BitWriter& writer) { Write7BitEncodedInt(writer, -1); }), "\xFF\xFF\xFF\xFF\x0F");
}

TEST(BitStreamTest, ReadsWhatWasWritten) {
    std::istringstream stream(Written([](BitWriter& writer) {
        writer.WriteBits(5, 3);
        writer.WriteBits(0x123456789ABCDEF0, 64);
        writer.WriteBits(2.0f, -2, 2, 32);
        writer.WriteBits(0.5f, 0, 1, 10);
        writer.Write("Quib");
        writer.WriteBits(1, 1);
        WriteCookie(writer, "DOOR");
        Write(writer, glm::vec3(1, 2, 3));
        Write(writer, std::vector{7, 8}, [](BitWriter& to, int item) { to.Write(item); });
        WriteCookie(writer, "DOOM");
    }));
    BitReader reader(stream);
    EXPECT_EQ(reader.ReadBitsByte(3), 5);
    EXPECT_EQ(reader.ReadBitsUInt64(64), 0x123456789ABCDEF0);
    EXPECT_EQ(reader.ReadBitsFloat(-2, 2, 32), 2);
    // Ten bits give 1024 codes between 0 and 1, so a value returns only to about a thousandth.
    EXPECT_NEAR(reader.ReadBitsFloat(0, 1, 10), 0.5f, 0.001f);
    EXPECT_EQ(reader.ReadText(), "Quib");
    EXPECT_TRUE(reader.ReadBit());
    VerifyCookie(reader, "DOOR");
    EXPECT_EQ(ReadVector3(reader), glm::vec3(1, 2, 3));
    EXPECT_EQ(ReadList(reader, [](BitReader& from) { return from.Read<int>(); }), (std::vector{7, 8}));
    EXPECT_THROW(VerifyCookie(reader, "DOOR"), std::runtime_error);
    // The stream ended with the cookie that did not match.
    EXPECT_THROW(reader.Read<int>(), std::runtime_error);
    // The width is checked before the exhausted stream is touched, hence the other exception type.
    EXPECT_THROW(reader.ReadBitsByte(9), std::out_of_range);
}

TEST(BitStreamTest, BitsCanBeSkippedAndReadAgain) {
    std::istringstream stream(Written([](BitWriter& writer) {
        writer.WriteBits(uint8_t(0xFF), 7);
        // Going back overwrites only the bits written next: 1111111 becomes 1100111.
        writer.SetBitIndex(2);
        writer.WriteBits(1, 3);
        EXPECT_THROW(writer.WriteBits(uint8_t(1), 9), std::out_of_range);
    }));
    BitReader reader(stream);
    EXPECT_EQ(reader.ReadBitsByte(5), 0b11001);
    reader.SetBitIndex(3);
    EXPECT_EQ(reader.ReadBitsByte(2), 0b01);
    reader.SetBitIndex(0);
    EXPECT_EQ(reader.ReadBitsByte(5), 0b11001);
}

TEST(BitStreamTest, RefusesDamagedLengths) {
    // In turn: a length of 2147483647 with little text behind it, a fifth byte that still
    // announces another, and a length of -1.
    for (const char* damaged :
         {"\xFF\xFF\xFF\xFF\x07 short", "\xFF\xFF\xFF\xFF\xFF", "\xFF\xFF\xFF\xFF\x0F"}) {
        std::istringstream stream(damaged);
        EXPECT_THROW(BitReader(stream).ReadText(), std::runtime_error);
    }
}

class BinaryRecordsTest : public EngineTest {};

TEST_F(BinaryRecordsTest, ObjectsAreFoundByTheirNames) {
    Object& lamp = Object::Create("Lamp");
    std::istringstream stream(Written([&](BitWriter& writer) {
        WriteEngineObject(writer, nullptr);
        WriteEngineObject(writer, &lamp);
        WriteEngineObject(writer, &lamp);
    }));
    BitReader reader(stream);
    const auto find = [&](const std::string& name) { return name == "Lamp" ? &lamp : nullptr; };
    EXPECT_EQ(ReadEngineObject<Object>(reader, find), nullptr);
    EXPECT_EQ(ReadEngineObject<Object>(reader, find), &lamp);
    // A name cannot be resolved without a function to find it.
    EXPECT_THROW(ReadEngineObject<Object>(reader, nullptr), std::runtime_error);
}

enum class Wall { None = 0, North = 1, East = 2, Corner = 3, South = 4, All = -1 };
// The order differs from that of the values, yet GetNames goes from 0 upwards and puts -1 last.
BOOST_DESCRIBE_ENUM(Wall, None, All, North, Corner, East, South)

TEST(EnumValuesTest, ListsFlags) {
    EXPECT_EQ(GetNames<Wall>(),
              (std::vector<std::string>{"None", "North", "East", "Corner", "South", "All"}));
    // A value is listed if all its bits are in Corner, 3, so None with no bits qualifies too.
    EXPECT_EQ(GetFlags(Wall::Corner), (std::vector{Wall::None, Wall::North, Wall::East, Wall::Corner}));
    EXPECT_EQ(FlagsEnumerator(-1).size(), 31);
    // Only named single bits come back here, so Corner and None are missing.
    EXPECT_EQ(FlagsEnumerator(Wall::All), (std::vector{Wall::North, Wall::East, Wall::South}));
}

TEST(EnumValuesTest, AConditionAllowsAState) {
    EXPECT_TRUE(Allows(Condition::Whatever, false));
    EXPECT_TRUE(Allows(Condition::MustNotHave, false));
    EXPECT_FALSE(Allows(Condition::MustHave, false));
    EXPECT_FALSE(Allows(Condition(3), true));
}

}  // namespace
}  // namespace quib
