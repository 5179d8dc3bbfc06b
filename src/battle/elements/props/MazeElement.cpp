/*
 * Builds a maze when the element enters its cell, and replaces it on demand while testing.
 */
#include "battle/elements/props/MazeElement.h"

#include "battle/grid/field/Grid.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/input/Devices.h"
#include "engine/log/Log.h"
#include "game/catalog/Catalog.h"

namespace quib {

REGISTER_COMPONENT(MazeElement)

void MazeElement::OnAddedToCell() {
    DummyElement::OnAddedToCell();
    Regenerate();
}

void MazeElement::OnFrame() {
    // Regenerate uses the cell without asking, so it must not run while the element has none.
    if (MainCell() && Catalog::Includes(GameMode::Testing) &&
        World::Current().Part<Devices>().WasPressed(Key::R))
        Regenerate();
}

void MazeElement::Regenerate() {
    LogInfo("---------- Generating new maze ----------");
    for (const Ref<CellElement>& wall : std::exchange(walls, {})) {
        // Walls may have been destroyed since the maze was built.
        if (!wall) continue;
        if (Cell* cell = wall->MainCell()) cell->RemoveElement(*wall);  // or it would be in the new one's way
        wall->Owner().Destroy();
    }
    walls = MazeGenerator::Build(*CurrentGrid(), MainCell()->coords, MazeGenerator::Run(mazeSize, maze),
                                 elements);
}

}  // namespace quib
