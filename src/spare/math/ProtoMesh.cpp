#include "spare/math/ProtoMesh.h"

#include <glm/geometric.hpp>

#include "core/math/Vectors.h"
#include "engine/log/Log.h"

namespace quib {

ProtoMesh& ProtoMesh::SetExpectedVertexCount(int count) {
    defaultExpectedVertexCount = count;
    vertices.reserve(count);
    triangles.reserve(3 * size_t(count));
    return *this;
}

Mesh ProtoMesh::Generate() const {
    Check(!vertices.empty(), "Mesh doesn't have any vertices.");
    Check(!triangles.empty(), "Mesh doesn't have triangles.");
    Mesh mesh = *this;
    if (!normals.empty()) return mesh;
    mesh.normals.resize(vertices.size());
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const glm::vec3 corner = vertices.at(triangles[i]);
        // Its length is proportional to the triangle's area, so larger triangles have more weight at shared
        // vertices.
        const glm::vec3 normal =
            glm::cross(vertices.at(triangles[i + 1]) - corner, vertices.at(triangles[i + 2]) - corner);
        for (size_t j = i; j < i + 3; ++j)
            mesh.normals[triangles[j]] += normal;
    }
    for (glm::vec3& normal : mesh.normals)
        normal = Normalized(normal);
    return mesh;
}

void ProtoMesh::Clear() {
    vertices.clear();
    triangles.clear();
    colors.clear();
    normals.clear();
    tangents.clear();
    for (auto& channel : uv)
        channel.clear();
}

}  // namespace quib
