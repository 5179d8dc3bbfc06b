#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/log/TypeName.h"
#include "engine/objects/Object.h"
#include "spare/data/BitReader.h"
#include "spare/data/BitWriter.h"

/// Extends BitWriter and BitReader to more types.
namespace quib {

void Write(BitWriter& writer, glm::vec3 vector);
glm::vec3 ReadVector3(BitReader& reader);
void Write(BitWriter& writer, const glm::quat& rotation);
glm::quat ReadQuaternion(BitReader& reader);

/// Stores seven bits per byte: small numbers are short, negative ones take five bytes.
void Write7BitEncodedInt(BitWriter& writer, int value);
int Read7BitEncodedInt(BitReader& reader);

/// Writes a marker that identifies the contents of the stream.
void WriteCookie(BitWriter& writer, std::string_view text);
/// Throws if the marker is different.
void VerifyCookie(BitReader& reader, std::string_view text);
inline size_t CookieLength(std::string_view text) {
    return text.size();
}

/// Writes the object's name; null is allowed.
void WriteEngineObject(BitWriter& writer, const Object* object);
/// Raised for each object written, for code that has to include the objects as well.
Multicast<BitWriter&, const Object&, std::string_view>& OnWroteEngineReference();

/// `resolver` finds the object of a given name.
template <class T, class Resolver>
T* ReadEngineObject(BitReader& reader, Resolver resolver) {
    const auto marker = reader.Read<uint8_t>();
    if (marker == 0) return nullptr;
    const std::string name = reader.ReadText();
    if (marker == 1)
        throw std::runtime_error("Cannot resolve GUID references in builds. @ " +
                                 std::to_string(reader.Position()));
    if constexpr (std::is_null_pointer_v<Resolver>)
        throw std::runtime_error("No name resolver given to resolve " + TypeName(typeid(T)) + " with name " +
                                 name + ". @ " + std::to_string(reader.Position()));
    else
        return resolver(name);
}

template <class T, class ItemWriter>
void Write(BitWriter& writer, const std::vector<T>& list, ItemWriter itemWriter) {
    writer.Write(int32_t(list.size()));
    for (const T& item : list)
        itemWriter(writer, item);
}
template <class ItemReader>
auto ReadList(BitReader& reader, ItemReader itemReader) {
    std::vector<decltype(itemReader(reader))> list;
    const auto count = reader.Read<int32_t>();
    if (count < 0) throw std::runtime_error("A list cannot have a negative length");
    for (int i = 0; i < count; ++i)
        list.push_back(itemReader(reader));
    return list;
}

}  // namespace quib
