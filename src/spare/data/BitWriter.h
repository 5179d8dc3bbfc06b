#pragma once

#include <concepts>
#include <cstdint>
#include <ostream>
#include <stdexcept>
#include <string_view>
#include <type_traits>

#include "core/Engine.h"

namespace quib {

namespace BitStream {
/// The largest number that fits into this many bits, up to 64.
uint64_t GetRange(int bits);
}  // namespace BitStream

/// Writes numbers and texts as little-endian bytes, and single bits in between, highest first. Before whole
/// bytes, an incomplete byte is padded with zeros.
///
///     BitWriter writer(stream);
///     writer.WriteBit(isOpen);
///     writer.WriteBits(level, 5);
///     writer.Write(name);
class BitWriter {
public:
    explicit BitWriter(std::ostream& stream) : stream(stream) {}
    ~BitWriter() { WritePendingByte(); }
    BitWriter(const BitWriter&) = delete;

    template <class Number>
        requires std::is_arithmetic_v<Number>
    void Write(Number value) {
        WriteBytes({reinterpret_cast<const char*>(&value), sizeof(value)});
    }
    /// Writes the length first.
    void Write(std::string_view text);
    void WriteBytes(std::string_view bytes);

    void WriteBit(bool value) { WriteBits(value, 1); }
    /// Writes the lowest bits of the value. Throws if its type has fewer.
    template <std::integral Whole>
    void WriteBits(Whole value, int count) {
        if (count < 0 || count > int(8 * sizeof(Whole))) throw std::out_of_range("count");
        WriteLowest(uint64_t(value), count);
    }
    /// Quantizes the value between `min` and `max`.
    void WriteBits(float value, float min, float max, int count);

    /// Number of bits used in the incomplete byte.
    int BitIndex() const { return bitIndex; }
    /// Leaves out bits, or writes some of them again.
    void SetBitIndex(int value);
    void WritePendingByte();
    void Flush();
    void Seek(std::streampos position);

private:
    void WriteLowest(uint64_t value, int count);

    std::ostream& stream;
    uint8_t pending = 0;
    int bitIndex = 0;
};

}  // namespace quib
