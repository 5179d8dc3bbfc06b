/*
 * Writes whole bytes and groups of bits to a stream. WriteLowest fills a pending byte from its
 * highest bit down and sends it off when it is full. Writing bytes, flushing and seeking send it
 * off early, even if it is only partly filled.
 */
#include "spare/data/BitWriter.h"

#include <bit>
#include <cmath>
#include <stdexcept>

#include "spare/data/BinaryRecords.h"

namespace quib {

// BitReader copies numbers from the stream straight into memory, so the byte order of the machine
// is part of the format.
static_assert(std::endian::native == std::endian::little);

uint64_t BitStream::GetRange(int bits) {
    if (bits < 0 || bits > 64) throw std::out_of_range("value");
    // Shifting a 64-bit number by 64 is undefined, so that case is separate. 3 bits give 7.
    return bits == 64 ? ~uint64_t(0) : (uint64_t(1) << bits) - 1;
}

void BitWriter::Write(std::string_view text) {
    Write7BitEncodedInt(*this, int(text.size()));
    WriteBytes(text);
}

void BitWriter::WriteBytes(std::string_view bytes) {
    WritePendingByte();
    stream.write(bytes.data(), std::streamsize(bytes.size()));
}

void BitWriter::SetBitIndex(int value) {
    if (value < 0 || value > 7) throw std::out_of_range("value");
    // Keeps the bits before the new position, as later ones are combined with OR. For 3, the mask
    // is 0xE0.
    pending &= uint8_t(0xFF00 >> value);
    bitIndex = value;
}

void BitWriter::WriteLowest(uint64_t value, int count) {
    while (count > 0) {
        const int written = std::min(count, 8 - bitIndex);
        count -= written;
        // Takes the highest remaining bits first: 12 bits of 0xABC on a fresh byte give 0xAB, then
        // 0xC0.
        const uint64_t bits = value >> count & BitStream::GetRange(written);
        pending |= uint8_t(bits << (8 - bitIndex - written));
        bitIndex += written;
        if (bitIndex == 8) WritePendingByte();
    }
}

void BitWriter::WriteBits(float value, float min, float max, int count) {
    if (!std::isfinite(min)) throw std::out_of_range("min");
    // Written as a negation so that NaN is refused too.
    if (!std::isfinite(max) || !(value >= min && value <= max)) throw std::out_of_range("max");
    const uint64_t range = BitStream::GetRange(count);
    const double position = max > min ? (double(value) - min) / (double(max) - min) : 0;
    // With 64 bits, the largest value can't be represented as a double.
    WriteLowest(position >= 1 ? range : uint64_t(position * double(range)), count);
}

void BitWriter::WritePendingByte() {
    if (bitIndex == 0) return;
    stream.put(char(pending));
    pending = 0;
    bitIndex = 0;
}

void BitWriter::Flush() {
    WritePendingByte();
    stream.flush();
}

void BitWriter::Seek(std::streampos position) {
    // The pending byte belongs to the old position.
    WritePendingByte();
    stream.seekp(position);
}

}  // namespace quib
