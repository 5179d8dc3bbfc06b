#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <memory>
#include <vector>

#include "battle/grid/field/Cell.h"
#include "battle/grid/view/GridMarks.h"
#include "battle/grid/view/GridView.h"
#include "battle/grid/view/SpriteEffect.h"
#include "engine/basics/Rect.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

class CellElement;
class GridBlueprint;

/// The battlefield of a level: a rectangle of cells and what stands on them. When it is enabled, it builds
/// the whole level from its blueprint. `Battle().CurrentGrid()` is the one of the running level.
///
/// Its object lies on the ground, that is with angles [90, 0, 0], and the camera above it likewise. Then the
/// picture of the field lies in the world's x and z.
class Grid : public Component {
public:
    glm::ivec2 Size() const { return size; }
    bool ValidateCellCoords(glm::ivec2 coords) const {
        return coords.x >= 0 && coords.y >= 0 && coords.x < size.x && coords.y < size.y;
    }
    /// None beyond the edge.
    Cell* TryCellAt(glm::ivec2 coords) const {
        return ValidateCellCoords(coords) ? cells[coords.x * size.y + coords.y].get() : nullptr;
    }
    /// Throws beyond the edge.
    Cell& CellAt(glm::ivec2 coords) const;

    // Where cells are: on the picture, which is the plane of this object, and in the world.

    const GridView& View() const { return view; }
    glm::vec3 LocalPointForCell(glm::ivec2 coords) const { return {view.PictureFromCell(coords), 0}; }
    glm::vec3 LocalPointForCell(const Cell& cell) const { return LocalPointForCell(cell.coords); }
    glm::vec3 LocalMidPoint(glm::ivec2 one, glm::ivec2 two) const {
        return (LocalPointForCell(one) + LocalPointForCell(two)) * 0.5f;
    }
    glm::vec3 WorldPointForCell(glm::ivec2 coords) const;
    glm::vec3 WorldPointForCell(const Cell& cell) const { return WorldPointForCell(cell.coords); }
    /// Also beyond the edge.
    glm::ivec2 UnboundedCoordsForWorldPoint(glm::vec3 point) const;
    /// None beyond the edge.
    Cell* CellForWorldPoint(glm::vec3 point) const { return TryCellAt(UnboundedCoordsForWorldPoint(point)); }
    /// Where the camera may look, in the world's x and z.
    Rect GetCameraWorldRect() const;

    // Copies of templates, below the object for their kind, at the place of a cell and active.

    /// Not on a cell yet: Cell::AddElement puts it there. If the original was chosen from a group, name that.
    template <class T>
    T& InstantiateElement(const T& original, glm::ivec2 coords, Tracked* templateOrGroup = nullptr) {
        return static_cast<T&>(CopyElement(original, coords, templateOrGroup));
    }
    /// The same with one of a group, by chance. None if there is no element.
    CellElement* InstantiateElementOrGroup(Tracked* templateOrGroup, glm::ivec2 coords);
    /// For what only lies there or happens there: marks, effects. It is drawn in the order of the cell.
    Object& InstantiateInCell(const Object& original, glm::ivec2 coords);
    /// The same, pointing along the grid.
    Object& InstantiateInCell(const Object& original, glm::ivec2 coords, glm::ivec2 direction);

    /// The objects below which the copies lie.
    struct Containers {
        Ref<Object> players, enemies, interactive, statics, effects;
    };
    const Containers& AllContainers() const { return containers; }
    Object* ContainerForElement(const CellElement& element) const;

    /// The light in its cells has been computed again. Fired by the code that does it.
    Multicast<> OnLightingUpdated;

    float cellSize = GridView::pictureCellSize;
    float gridTilt = 45;
    Ref<GridBlueprint> blueprint;
    GridMarks markTemplates;
    // The ghosts that stand where heroes will stand: of the one for whom the player plans, and of the other.
    SpriteEffect ghostEffect;
    SpriteEffect inactiveGhostEffect;

protected:
    void OnEnabled() override;

private:
    void MakeContainers();
    void MakeCells();
    CellElement& CopyElement(const CellElement& original, glm::ivec2 coords, Tracked* templateOrGroup);

    GridView view;
    glm::ivec2 size{0};
    std::vector<std::unique_ptr<Cell>> cells;  // column by column
    Containers containers;

    BOOST_DESCRIBE_CLASS(Grid, (Component),
                         (cellSize, gridTilt, blueprint, markTemplates, ghostEffect, inactiveGhostEffect), (),
                         ())
};

}  // namespace quib
