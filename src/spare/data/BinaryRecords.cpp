/*
 * Stores vectors, rotations, short integers, markers and object names through a BitWriter and
 * reads them back through a BitReader. Values carry no type or field name, so they have to be read
 * in exactly the order in which they were written.
 */
#include "spare/data/BinaryRecords.h"

#include <fmt/format.h>

namespace quib {

void Write(BitWriter& writer, glm::vec3 vector) {
    for (int i = 0; i < 3; ++i)
        writer.Write(vector[i]);
}

glm::vec3 ReadVector3(BitReader& reader) {
    glm::vec3 vector;
    for (int i = 0; i < 3; ++i)
        vector[i] = reader.Read<float>();
    return vector;
}

void Write(BitWriter& writer, const glm::quat& rotation) {
    // Names the members, because the order in which glm keeps them in memory depends on its
    // configuration.
    for (float number : {rotation.x, rotation.y, rotation.z, rotation.w})
        writer.Write(number);
}

glm::quat ReadQuaternion(BitReader& reader) {
    glm::quat rotation;
    for (float* number : {&rotation.x, &rotation.y, &rotation.z, &rotation.w})
        *number = reader.Read<float>();
    return rotation;
}

void Write7BitEncodedInt(BitWriter& writer, int value) {
    auto rest = uint32_t(value);
    // The high bit says that more bytes follow. 300 becomes 0xAC, 0x02: its lowest seven bits with
    // the high bit set, then the remaining 2.
    for (; rest > 0x7F; rest >>= 7)
        writer.Write(uint8_t(rest | 0x80));
    writer.Write(uint8_t(rest));
}

int Read7BitEncodedInt(BitReader& reader) {
    uint32_t value = 0;
    // Five bytes at most, with shifts from 0 to 28, are enough for 32 bits.
    for (int shift = 0; shift < 35; shift += 7) {
        const auto byte = reader.Read<uint8_t>();
        value |= uint32_t(byte & 0x7F) << shift;
        if (byte <= 0x7F) return int(value);
    }
    throw std::runtime_error("Too many bytes in what should have been a 7 bit encoded Int32.");
}

void WriteCookie(BitWriter& writer, std::string_view text) {
    writer.WriteBytes(text);
}

void VerifyCookie(BitReader& reader, std::string_view text) {
    for (char expected : text)
        if (reader.Read<char>() != expected)
            throw std::runtime_error(
                fmt::format("Cookie verification failed. (expected {}) @ {}", text, reader.Position()));
}

void WriteEngineObject(BitWriter& writer, const Object* object) {
    // 2 announces a name, 0 stands for null and has nothing after it.
    writer.Write(uint8_t(object ? 2 : 0));
    if (!object) return;
    writer.Write(std::string_view(object->Name()));
    // Raised after the name is written, so whatever a listener adds to this writer comes behind
    // it.
    OnWroteEngineReference()(writer, *object, object->Name());
}

Multicast<BitWriter&, const Object&, std::string_view>& OnWroteEngineReference() {
    static Multicast<BitWriter&, const Object&, std::string_view> event;
    return event;
}

}  // namespace quib
