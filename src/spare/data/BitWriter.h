#pragma once

#include <cstdint>
#include <ostream>
#include <string_view>
#include <type_traits>

#include "core/Engine.h"

namespace quib {

namespace BitStream {
/// The largest number that so many bits can hold, 64 at most.
uint64_t GetRange(int bits);
}  // namespace BitStream

/// Writes numbers and texts as bytes, the lowest first, and between them single bits, the highest first.
/// Whole bytes always begin at a byte: a started one is filled up with zeros before.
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
    void Write(Number value) { WriteBytes({reinterpret_cast<const char*>(&value), sizeof(value)}); }
    /// Its length stands before it.
    void Write(std::string_view text);
    void WriteBytes(std::string_view bytes);

    void WriteBit(bool value) { WriteBits(value, 1); }
    /// The lowest ones of the value.
    void WriteBits(uint64_t value, int count);
    /// Writes the nearest of equal steps between the two ends.
    void WriteBits(float value, float min, float max, int count);

    /// How many bits of the started byte are used.
    int BitIndex() const { return bitIndex; }
    void WritePendingByte();
    void Flush();
    void Seek(std::streampos position);

private:
    std::ostream& stream;
    uint8_t pending = 0;
    int bitIndex = 0;
};

}  // namespace quib
