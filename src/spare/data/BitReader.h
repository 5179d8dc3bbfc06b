#pragma once

#include <cstdint>
#include <istream>
#include <string>
#include <type_traits>

#include "core/Engine.h"

namespace quib {

/// Reads what a BitWriter has written, in the same order. Throws if the stream ends too early.
class BitReader {
public:
    explicit BitReader(std::istream& stream) : stream(stream) {}

    template <class Number>
        requires std::is_arithmetic_v<Number>
    Number Read() {
        Number value;
        ReadInto(reinterpret_cast<char*>(&value), sizeof(value));
        return value;
    }
    std::string ReadText();
    std::string ReadBytes(size_t count);

    bool ReadBit() { return ReadBits(1); }
    /// `count` is from 1 to the number of bits in the type.
    uint64_t ReadBitsUInt64(int count) { return ReadInteger<uint64_t>(count); }
    uint32_t ReadBitsUInt32(int count) { return ReadInteger<uint32_t>(count); }
    uint16_t ReadBitsUInt16(int count) { return ReadInteger<uint16_t>(count); }
    uint8_t ReadBitsByte(int count) { return ReadInteger<uint8_t>(count); }
    float ReadBitsFloat(float min, float max, int count);

    /// Number of bits already read from the current byte.
    int BitIndex() const { return (8 - bitsLeft) % 8; }
    /// Reads some bits of it again, or skips some.
    void SetBitIndex(int value);
    /// Skips the rest of the current byte, as reading whole bytes does.
    void ClearCurrentByte() { bitsLeft = 0; }
    std::streamoff Position() const { return stream.tellg(); }

private:
    template <class Whole>
    Whole ReadInteger(int count) {
        ExpectCount(count, int(8 * sizeof(Whole)));
        return Whole(ReadBits(count));
    }
    static void ExpectCount(int count, int most);
    uint64_t ReadBits(int count);
    void ReadInto(char* bytes, size_t count);

    std::istream& stream;
    uint8_t current = 0;
    int bitsLeft = 0;  // in the current byte
};

}  // namespace quib
