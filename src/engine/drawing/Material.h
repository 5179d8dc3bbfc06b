#pragma once

#include <boost/describe/class.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/basics/Color.h"
#include "engine/data/Asset.h"
#include "engine/references/Ref.h"

namespace engine {

class Sprite;

/// How something is drawn: a shader and its properties, by name. Several renderers can share a material; one
/// that changes it for itself has a copy.
///
///     {"class": "Material", "shader": "outline", "colors": [{"name": "glow", "value": "#ffc65c"}]}
class Material : public Asset {
public:
    struct Float {
        std::string name;
        float value = 0;
        BOOST_DESCRIBE_CLASS(Float, (), (name, value), (), ())
    };
    struct Vector {
        std::string name;
        glm::vec4 value{0};
        BOOST_DESCRIBE_CLASS(Vector, (), (name, value), (), ())
    };
    struct ColorValue {
        std::string name;
        Color value;
        BOOST_DESCRIBE_CLASS(ColorValue, (), (name, value), (), ())
    };
    struct Picture {
        std::string name;
        Ref<Sprite> value;
        BOOST_DESCRIBE_CLASS(Picture, (), (name, value), (), ())
    };

    /// Null if it has no such property.
    const float* FindFloat(std::string_view name) const;
    const glm::vec4* FindVector(std::string_view name) const;
    const Color* FindColor(std::string_view name) const;
    const Ref<Sprite>* FindPicture(std::string_view name) const;

    void SetFloat(std::string_view name, float value);
    void SetVector(std::string_view name, glm::vec4 value);
    void SetColor(std::string_view name, const Color& value);
    void SetPicture(std::string_view name, Ref<Sprite> value);

    std::string shader;
    std::vector<Float> floats;
    std::vector<Vector> vectors;
    std::vector<ColorValue> colors;
    std::vector<Picture> pictures;

    BOOST_DESCRIBE_CLASS(Material, (Asset), (shader, floats, vectors, colors, pictures), (), ())
};

}  // namespace engine
