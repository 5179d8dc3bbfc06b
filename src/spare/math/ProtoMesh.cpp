/*
 * Collects mesh data in arrays that keep their memory when cleared, and copies it into finished
 * meshes, adding smooth normals if none were given.
 */
#include "spare/math/ProtoMesh.h"

#include <glm/geometric.hpp>

#include "core/math/Vectors.h"
#include "engine/log/Log.h"

namespace quib {

ProtoMesh& ProtoMesh::SetExpectedVertexCount(int count) {
    defaultExpectedVertexCount = count;
    vertices.reserve(count);
    triangles.reserve(3 * size_t(count));
    // Capacity rather than size shows that an array is in use, since the Has methods reserve
    // memory without adding elements.
    if (colors.capacity()) colors.reserve(count);
    if (normals.capacity()) normals.reserve(count);
    if (tangents.capacity()) tangents.reserve(count);
    for (auto& channel : uv)
        if (channel.capacity()) channel.reserve(count);
    return *this;
}

Mesh ProtoMesh::Generate() const {
    Mesh mesh;
    Generate(mesh);
    return mesh;
}

void ProtoMesh::Generate(Mesh& mesh) const {
    Check(!vertices.empty(), "Mesh doesn't have any vertices.");
    Check(!triangles.empty(), "Mesh doesn't have triangles.");
    // Copies only the Mesh part, into the arrays that `mesh` already has.
    mesh = *this;
    if (!normals.empty()) return;
    mesh.normals.assign(vertices.size(), glm::vec3(0));
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        // `at` throws for a bad index, so all three are known to be valid before they index the
        // normals, of which there are as many as vertices.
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
