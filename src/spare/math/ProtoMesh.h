#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/basics/Color.h"

namespace quib {

/// A triangle mesh, for programs that render them; the engine doesn't. Unused arrays are empty.
struct Mesh {
    std::vector<glm::vec3> vertices;
    std::vector<int> triangles;  // three vertex indices each, clockwise seen from outside
    std::vector<Color> colors;
    std::vector<glm::vec3> normals;
    std::vector<glm::vec4> tangents;
    std::vector<glm::vec2> uv[4];
};

/// Builds meshes repeatedly in the same memory:
///
///     mesh.Clear();
///     mesh.vertices.push_back(...);
///     draw(mesh.Generate());
class ProtoMesh : public Mesh {
public:
    int defaultExpectedVertexCount = 50;

    /// Reserves memory for all arrays in use.
    ProtoMesh& SetExpectedVertexCount(int count);
    // These reserve memory for one more array, by default for the expected number of vertices.
    ProtoMesh& HasColors32(int capacity = -1) { return Reserve(colors, capacity); }
    ProtoMesh& HasNormals(int capacity = -1) { return Reserve(normals, capacity); }
    ProtoMesh& HasTangents(int capacity = -1) { return Reserve(tangents, capacity); }
    ProtoMesh& HasUV(int channel = 0, int capacity = -1) { return Reserve(uv[channel], capacity); }

    /// Calculates normals unless there are some.
    Mesh Generate() const;
    /// The same, in the memory of an earlier mesh.
    void Generate(Mesh& reuse) const;
    void Clear();

private:
    template <class T>
    ProtoMesh& Reserve(std::vector<T>& array, int capacity) {
        array.reserve(capacity < 0 ? defaultExpectedVertexCount : capacity);
        return *this;
    }
};

}  // namespace quib
