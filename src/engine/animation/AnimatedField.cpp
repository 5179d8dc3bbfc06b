/*
 * Resolves a curve's path to a raw address plus a pair of functions that read and write it as
 * floats. Find() splits the path into object, component and field; a FieldFinder then walks the
 * component's described fields, while an object's own properties come from a fixed table. Failures
 * travel back as text in a shared mistake string, which Find() logs. The resulting AnimatedField
 * reads the value as soon as it is built, and that first reading is what Reset() restores.
 */
#include "engine/animation/AnimatedField.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>

#include "engine/animation/FieldCurve.h"
#include "engine/basics/Color.h"
#include "engine/fields/ComponentClass.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

using Access = AnimatedField::Access;
using FieldPlace = AnimatedField::Place;

// There is one static instance per number type. Its address goes into Place::access, and
// IsSameAs() compares these addresses.
template <class Number>
constexpr Access accessTo{
    [](void* thing, float* numbers, int count) { std::copy_n(static_cast<Number*>(thing), count, numbers); },
    [](void* thing, const float* numbers, int count) {
        // The numbers may be fractions: a bool turns on above 0.5, and an int is rounded, so 2.6
        // becomes 3 where a cast would give 2.
        std::transform(numbers, numbers + count, static_cast<Number*>(thing), [](float number) {
            if constexpr (std::is_same_v<Number, bool>) return number > 0.5f;
            if constexpr (std::is_same_v<Number, int>) return int(std::lround(number));
            return Number(number);
        });
    },
};

// The fields that every object has, named as in scene files. In 2D a position needs no z, and a rotation is a
// single angle.

Transform& TransformOf(void* object) {
    return static_cast<Object*>(object)->transform;
}

constexpr Access activity{
    [](void* object, float* numbers, int) { *numbers = static_cast<Object*>(object)->IsActive(); },
    [](void* object, const float* numbers, int) { static_cast<Object*>(object)->SetActive(*numbers > 0.5f); },
};

constexpr Access position{
    [](void* object, float* numbers, int count) {
        glm::vec3 now = TransformOf(object).LocalPosition();
        std::copy_n(&now.x, count, numbers);
    },
    [](void* object, const float* numbers, int count) {
        // Starts from the current position, so that two numbers replace x and y and leave z alone.
        glm::vec3 value = TransformOf(object).LocalPosition();
        std::copy_n(numbers, count, &value.x);
        TransformOf(object).SetLocalPosition(value);
    },
};

constexpr Access angles{
    [](void* object, float* numbers, int count) {
        glm::vec3 now = glm::degrees(glm::eulerAngles(TransformOf(object).LocalRotation()));
        count == 1 ? void(*numbers = now.z) : void(std::copy_n(&now.x, count, numbers));
    },
    [](void* object, const float* numbers, int count) {
        // A single number is the angle around z and sets x and y to 0; three numbers are x, y and
        // z.
        glm::vec3 value =
            count == 1 ? glm::vec3(0, 0, *numbers) : glm::vec3(numbers[0], numbers[1], numbers[2]);
        TransformOf(object).SetLocalAngles(value);
    },
};

constexpr Access scale{
    [](void* object, float* numbers, int count) {
        glm::vec3 now = TransformOf(object).LocalScale();
        std::copy_n(&now.x, count, numbers);
    },
    [](void* object, const float* numbers, int count) {
        // One number scales all axes alike. With two, x and y are replaced and z stays.
        glm::vec3 value = count == 1 ? glm::vec3(*numbers) : TransformOf(object).LocalScale();
        std::copy_n(numbers, count, &value.x);
        TransformOf(object).SetLocalScale(value);
    },
};

struct ObjectEntry {
    std::string_view name;
    const Access* access;
    std::string_view counts;  // allowed: "23" takes two or three numbers
};
constexpr ObjectEntry objectEntries[] = {{"active", &activity, "1"},
                                         {"position", &position, "23"},
                                         {"angles", &angles, "13"},
                                         {"scale", &scale, "123"}};

/// Finds the field, or the part of a field, that a path names.
class FieldFinder : public FieldVisitor {
public:
    FieldFinder(FieldPlace& place, std::string_view path, int count)
        : place(place), path(path), count(count) {}

    void FindIn(const std::vector<Field>& fields, void* owner) {
        // For "range.min", name becomes "range" and path keeps "min". Without a dot, name is all
        // of it and path ends up empty, which tells Take() that the field itself is meant.
        size_t dot = std::min(path.find('.'), path.size());
        std::string_view name = path.substr(0, dot);
        path.remove_prefix(std::min(dot + 1, path.size()));
        auto hasName = [&](const Field& field) { return field.name == name; };
        auto field = std::find_if(fields.begin(), fields.end(), hasName);
        if (field == fields.end()) {
            mistake = "there is no field \"" + std::string(name) + "\"";
        } else {
            // Set before the visit, because visits that don't fit do nothing: a list, a record
            // without a further name, a number with one. Take() clears it on success, and a nested
            // FindIn() overwrites it with a more precise message.
            mistake = "the field \"" + std::string(name) + "\" can't be moved";
            field->visit(owner, *this);
        }
    }

    std::string mistake;

private:
    using FieldVisitor::Visit;
    void Visit(bool& field) override { Take(&field, accessTo<bool>, 1); }
    void Visit(int& field) override { Take(&field, accessTo<int>, 1); }
    void Visit(float& field) override { Take(&field, accessTo<float>, 1); }
    void Visit(double& field) override { Take(&field, accessTo<double>, 1); }
    void Visit(Color& field) override { Take(&field.r, accessTo<float>, 4); }
    void VisitNumbers(float* field, int size) override { Take(field, accessTo<float>, size); }
    void VisitNumbers(int* field, int size) override { Take(field, accessTo<int>, size); }
    // The elements of these may move in memory.
    void Visit(ListField&) override {}
    void Visit(MapField&) override {}
    void Visit(OwnedField&) override {}
    void Visit(RecordField& field) override {
        if (!path.empty()) FindIn(field.description.fields, field.record);
    }

    void Take(void* field, const Access& access, int size) {
        if (!path.empty()) return;
        if (size != count) {
            mistake = "the field consists of " + std::to_string(size) + ", not " + std::to_string(count);
            return;
        }
        place.thing = field;
        place.access = &access;
        mistake.clear();
    }

    FieldPlace& place;
    std::string_view path;
    int count;
};

FieldPlace FindInObject(Object& object, std::string_view name, int count, std::string& mistake) {
    for (const ObjectEntry& entry : objectEntries) {
        if (entry.name != name) continue;
        // A count of 2 becomes the character '2', which "23" contains and "13" doesn't.
        if (entry.counts.find(char('0' + count)) != entry.counts.npos)
            return {&object, entry.access, object.Id(), nullptr};
        mistake = "\"" + std::string(name) + "\" doesn't take " + std::to_string(count) + " numbers";
        return {};
    }
    mistake = "an object has no \"" + std::string(name) + "\"";
    return {};
}

FieldPlace FindInComponent(Object& object, std::string_view className, std::string_view field, int count,
                           std::string& mistake) {
    // Only the first component of that class is considered, even if the field isn't found in it.
    for (Component* component : object.Components()) {
        if (component->Class().name != className) continue;
        // Owner and listener are filled in even when the search fails; a null thing is what marks
        // the failure.
        FieldPlace place{nullptr, nullptr, component->Id(), dynamic_cast<AnimatedComponent*>(component)};
        FieldFinder finder(place, field, count);
        finder.FindIn(component->Class().fields, component);
        mistake = finder.mistake;
        return place;
    }
    mistake = "there is no component \"" + std::string(className) + "\"";
    return {};
}

FieldPlace FindPlace(Object& root, std::string_view path, int count, std::string& mistake) {
    // "Glow/Lamp.brightness" splits into the object "Glow", the class "Lamp" and the field
    // "brightness". The dot is sought only after the last slash, so dots in the names of objects
    // above don't matter.
    size_t slash = path.rfind('/');
    Object* object = slash == path.npos ? &root : root.Find(path.substr(0, slash));
    if (!object) {
        mistake = "there is no object \"" + std::string(path.substr(0, slash)) + "\" below it";
        return {};
    }
    std::string_view name = path.substr(slash + 1);  // the whole path if it has no slash
    size_t dot = name.find('.');
    if (dot == name.npos) return FindInObject(*object, name, count, mistake);
    return FindInComponent(*object, name.substr(0, dot), name.substr(dot + 1), count, mistake);
}

}  // namespace

std::unique_ptr<AnimatedField> AnimatedField::Find(Object& root, const FieldCurve& curve,
                                                   std::string_view file) {
    // Stays as the message if the curve has no usable size, since FindPlace() isn't called then.
    std::string mistake = "it needs either numbers, or vectors of one size, or colors";
    int count = curve.ValueSize();
    FieldPlace place = count > 0 ? FindPlace(root, curve.field, count, mistake) : FieldPlace();
    if (place.thing) return std::make_unique<AnimatedField>(place, count);
    LogError("{0}: {1} of {2}: {3}", file, curve.field, root.Path(), mistake);
    return nullptr;
}

AnimatedField::AnimatedField(const FieldPlace& place, int count) : place(place), count(count) {
    // There is room for four numbers in original, so count must not exceed 4.
    place.access->read(place.thing, original, count);
}

void AnimatedField::Set(const float* numbers) {
    // The address is raw and dangles once its owner is gone, so this check has to come before the
    // write.
    if (place.owner.IsAlive()) place.access->write(place.thing, numbers, count);
}

}  // namespace engine
