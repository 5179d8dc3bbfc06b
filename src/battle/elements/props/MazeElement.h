#pragma once

#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/mazes/MazeGenerator.h"

namespace quib {

/// Raises the walls of a random maze, from its own cell to the upper right. Testers get another one with R.
class MazeElement : public DummyElement {
public:
    void Regenerate();

    glm::ivec2 mazeSize{0};
    MazeGenerator::Params maze;
    MazeGenerator::Elements elements;

protected:
    void OnAddedToCell() override;
    void OnFrame() override;

private:
    std::vector<Ref<CellElement>> walls;

    BOOST_DESCRIBE_CLASS(MazeElement, (DummyElement), (mazeSize, maze, elements), (), ())
};

}  // namespace quib
