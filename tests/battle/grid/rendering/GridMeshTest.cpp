/*
 * Draws the outlines of small fields into a draw list and examines the geometry. Counting vertices
 * reveals edges that are missing or drawn twice, and one corner shows where the lines lie.
 */
#include "battle/grid/rendering/GridMesh.h"

#include "battle/grid/BattleTest.h"
#include "engine/drawing/DrawList.h"

namespace quib {
namespace {

using GridMeshTest = BattleTest;

TEST_F(GridMeshTest, EachEdgeOfTheFieldIsDrawnOnce) {
    struct {
        std::vector<std::string> field;
        size_t sides;
    } cases[] = {{{".."}, 7}, {{". "}, 4}, {{" ."}, 4}, {{". .", "   "}, 8}, {{"  "}, 0}};
    for (const auto& [field, sides] : cases) {
        auto& mesh = Make<GridMesh>();
        mesh.grid = &Draw(field);
        DrawList list;
        list.Start({});
        mesh.Draw(list);
        list.Sort();
        // A side takes 10 vertices and 36 indices, that is, 12 triangles.
        EXPECT_EQ(list.Vertices().size(), sides * 10) << field[0];
        EXPECT_EQ(list.Indices().size(), sides * 36) << field[0];
    }
}

TEST_F(GridMeshTest, TheLinesLieAroundTheCells) {
    auto& mesh = Make<GridMesh>();
    mesh.grid = &Draw({"."});
    DrawList list;
    list.Start({});
    mesh.Draw(list);
    const GridView& view = grid->View();
    const float half = grid->cellSize / 2;
    // Cell {0, 0} has its centre at the origin of the grid's plane, so its corner is half a cell
    // away in both directions.
    const glm::vec3 corner = grid->Owner().transform.ToWorld({view.TransformPoint({-half, -half}), 0});
    EXPECT_NEAR(list.Vertices()[0].position.x, corner.x, 1e-5);
    EXPECT_NEAR(list.Vertices()[0].position.z, corner.z, 1e-5);
}

}  // namespace
}  // namespace quib
