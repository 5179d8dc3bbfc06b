/*
 * Stores shader properties in one list per type and searches them by name from the front. The
 * public methods pass their list to the two templates, so all types follow the same rules: names
 * are compared exactly, and the first match counts.
 */
#include "engine/drawing/Material.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"

namespace engine {

REGISTER_ASSET(Material)

template <class Property>
static const decltype(Property::value)* Find(const std::vector<Property>& all, std::string_view name) {
    // The result points into the list itself, so it is valid only until that list grows or
    // changes.
    for (const Property& one : all)
        if (one.name == name) return &one.value;
    return nullptr;
}

template <class Property>
static void Set(std::vector<Property>& all, std::string_view name, const decltype(Property::value)& value) {
    for (Property& one : all) {
        if (one.name != name) continue;
        one.value = value;
        return;
    }
    // Reached when no property has the name. Adding may move the list, which breaks pointers that
    // Find() gave out before.
    all.push_back({std::string(name), value});
}

const float* Material::FindFloat(std::string_view name) const {
    return Find(floats, name);
}

const glm::vec4* Material::FindVector(std::string_view name) const {
    return Find(vectors, name);
}

const Color* Material::FindColor(std::string_view name) const {
    return Find(colors, name);
}

const Ref<Sprite>* Material::FindPicture(std::string_view name) const {
    return Find(pictures, name);
}

void Material::SetFloat(std::string_view name, float value) {
    Set(floats, name, value);
}

void Material::SetVector(std::string_view name, glm::vec4 value) {
    Set(vectors, name, value);
}

void Material::SetColor(std::string_view name, const Color& value) {
    Set(colors, name, value);
}

void Material::SetPicture(std::string_view name, Ref<Sprite> value) {
    Set(pictures, name, value);
}

}  // namespace engine
