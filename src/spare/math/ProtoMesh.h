#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/basics/Color.h"

namespace quib {

/// A form made of triangles, for programs that show such: the engine draws none itself. What it lacks is
/// empty.
struct Mesh {
    std::vector<glm::vec3> vertices;
    std::vector<int> triangles;  // three vertices each, clockwise as seen from outside
    std::vector<Color> colors;
    std::vector<glm::vec3> normals;
    std::vector<glm::vec4> tangents;
    std::vector<glm::vec2> uv[4];
};

/// Collects what a mesh is made of, again and again in the same memory:
///
///     mesh.Clear();
///     mesh.vertices.push_back(...);
///     draw(mesh.Generate());
class ProtoMesh : public Mesh {
public:
    int defaultExpectedVertexCount = 50;

    /// So that what follows allocates once.
    ProtoMesh& SetExpectedVertexCount(int count);
    /// With normals that it works out, unless there are some.
    Mesh Generate() const;
    void Clear();
};

}  // namespace quib
