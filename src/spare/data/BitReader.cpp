/*
 * Reads whole bytes and groups of bits from a stream. ReadBits uses up the current byte from its
 * highest bit down and fetches the next one when none are left. Every fetch goes through ReadInto,
 * which drops unread bits first, so whole values start at a fresh byte, just as BitWriter finishes
 * its pending byte before writing bytes.
 */
#include "spare/data/BitReader.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "spare/data/BinaryRecords.h"
#include "spare/data/BitWriter.h"

namespace quib {

std::string BitReader::ReadText() {
    const int length = Read7BitEncodedInt(*this);
    if (length < 0) throw std::runtime_error("A text cannot have a negative length");
    return ReadBytes(size_t(length));
}

std::string BitReader::ReadBytes(size_t count) {
    // Reads in chunks, so that a damaged count can't allocate all memory.
    std::string bytes;
    while (count > 0) {
        const size_t piece = std::min<size_t>(count, 4096);
        bytes.resize(bytes.size() + piece);
        ReadInto(bytes.data() + bytes.size() - piece, piece);
        count -= piece;
    }
    return bytes;
}

float BitReader::ReadBitsFloat(float min, float max, int count) {
    if (!std::isfinite(min)) throw std::out_of_range("min");
    if (!std::isfinite(max)) throw std::out_of_range("max");
    // All bits set means max. With 8 bits from 0 to 10, a stored 51 is 51 / 255 = 0.2 and gives 2.
    const double position = double(ReadBitsUInt64(count)) / double(BitStream::GetRange(count));
    return float((double(max) - min) * position + min);
}

void BitReader::ExpectCount(int count, int most) {
    if (count < 1 || count > most) throw std::out_of_range("count");
}

void BitReader::SetBitIndex(int value) {
    // Once all eight bits are read, the byte can't be entered again: only 0 is accepted then.
    if (value < 0 || value > 7 || (bitsLeft == 0 && value > 0)) throw std::out_of_range("value");
    if (bitsLeft > 0) bitsLeft = 8 - value;
}

uint64_t BitReader::ReadBits(int count) {
    uint64_t value = 0;
    while (count > 0) {
        if (bitsLeft == 0) {
            ReadInto(reinterpret_cast<char*>(&current), 1);
            // Has to come after ReadInto, which resets it to 0.
            bitsLeft = 8;
        }
        const int read = std::min(count, bitsLeft);
        bitsLeft -= read;
        count -= read;
        // Earlier bits end up higher. Reading 3 bits of a fresh 10110000 leaves 5, and shifting by
        // 5 gives 101.
        value = value << read | (current >> bitsLeft & BitStream::GetRange(read));
    }
    return value;
}

void BitReader::ReadInto(char* bytes, size_t count) {
    ClearCurrentByte();
    if (!stream.read(bytes, std::streamsize(count)))
        throw std::runtime_error("The stream has ended too early");
}

}  // namespace quib
