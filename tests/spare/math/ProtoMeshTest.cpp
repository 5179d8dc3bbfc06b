/*
 * Builds a small roof from vertices and triangles and checks the mesh made from it: errors when
 * empty, normals worked out or taken over, and buffers reused on a second call.
 */
#include "spare/math/ProtoMesh.h"

#include "engine/EngineTest.h"

namespace quib {
namespace {

class ProtoMeshTest : public EngineTest {};

TEST_F(ProtoMeshTest, WorksOutNormals) {
    ProtoMesh roof;
    EXPECT_TRUE(roof.Generate().vertices.empty());
    EXPECT_EQ(TakeErrors(), "Mesh doesn't have any vertices.\nMesh doesn't have triangles.\n");
    // Two sides that meet at the ridge.
    roof.vertices = {{-1, 0, 0}, {0, 1, 0}, {0, 1, 1}, {1, 0, 0}};
    roof.triangles = {0, 2, 1, 1, 2, 3};
    const Mesh mesh = roof.Generate();
    EXPECT_NEAR(mesh.normals[0].x, -0.7071f, 0.001f);
    EXPECT_NEAR(mesh.normals[3].x, 0.7071f, 0.001f);
    // Both sides share this vertex, so their sideways parts cancel out and the normal points
    // straight up.
    EXPECT_EQ(mesh.normals[1], glm::vec3(0, 1, 0));
    Mesh reused;
    roof.HasNormals(9).Generate(reused);
    // Generating again into the same mesh must not reallocate, so the address has to stay the
    // same.
    const glm::vec3* memory = reused.vertices.data();
    roof.Generate(reused);
    EXPECT_EQ(reused.vertices.data(), memory);
    EXPECT_EQ(reused.normals, mesh.normals);
    // Normals that are given take precedence over computed ones.
    roof.normals.assign(4, {0, 0, 1});
    EXPECT_EQ(roof.Generate().normals[1], glm::vec3(0, 0, 1));
}

}  // namespace
}  // namespace quib
