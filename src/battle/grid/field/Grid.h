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

/// The battlefield of a level: a rectangle of cells and what stands on them. Builds the whole level from its
/// blueprint when enabled. `Battle().CurrentGrid()` is that of the running level.
///
/// The grid's object lies flat on the ground, with angles [90, 0, 0], and so does that of the camera above
/// it. So the picture of the field lies in the world's x and z.
class Grid : public Component {
public:
    glm::ivec2 Size() const { return size; }
    bool ValidateCellCoords(glm::ivec2 coords) const {
        return coords.x >= 0 && coords.y >= 0 && coords.x < size.x && coords.y < size.y;
    }
    /// Null beyond the edge.
    Cell* TryCellAt(glm::ivec2 coords) const {
        return ValidateCellCoords(coords) ? cells[coords.x * size.y + coords.y].get() : nullptr;
    }
    /// Throws beyond the edge.
    Cell& CellAt(glm::ivec2 coords) const;

    // Positions of cells: on the picture, which is the plane of this object, and in the world.

    const GridView& View() const { return view; }
    glm::vec3 LocalPointForCell(glm::ivec2 coords) const { return {view.LocalPointForCell(coords), 0}; }
    glm::vec3 LocalPointForCell(const Cell& cell) const { return LocalPointForCell(cell.coords); }
    glm::vec3 LocalMidPoint(glm::ivec2 one, glm::ivec2 two) const {
        return (LocalPointForCell(one) + LocalPointForCell(two)) * 0.5f;
    }
    glm::vec2 WorldToInternalPoint(glm::vec3 world) const;
    glm::vec3 InternalToWorldPoint(glm::vec2 internalPoint) const;
    glm::vec3 WorldPointForCell(glm::ivec2 coords) const {
        return InternalToWorldPoint(view.InternalPointForCell(coords));
    }
    glm::vec3 WorldPointForCell(const Cell& cell) const { return WorldPointForCell(cell.coords); }
    /// Works beyond the edge, too.
    glm::ivec2 UnboundedCoordsForWorldPoint(glm::vec3 point) const {
        return view.CoordsForPoint(WorldToInternalPoint(point));
    }
    /// Null beyond the edge.
    Cell* CellForWorldPoint(glm::vec3 point) const { return TryCellAt(UnboundedCoordsForWorldPoint(point)); }
    /// Where the camera may look, in the world's x and z.
    Rect GetCameraWorldRect() const;

    // Active copies of templates, placed at a cell, below the container for their kind.

    /// The new element isn't on the grid yet: pass it to Cell::AddElement. If the original was picked from a
    /// group, pass that, too.
    template <class T>
    T& InstantiateElement(const T& original, glm::ivec2 coords, Tracked* templateOrGroup = nullptr) {
        return static_cast<T&>(CopyElement(original, coords, templateOrGroup));
    }
    /// Picks from a group at random. Null if there is no element.
    CellElement* InstantiateElementOrGroup(Tracked* templateOrGroup, glm::ivec2 coords);
    /// For things that aren't elements, such as marks and effects. They take the drawing order of the cell.
    Object& InstantiateInCell(const Object& original, glm::ivec2 coords);
    /// The same, rotated to point along the grid.
    Object& InstantiateInCell(const Object& original, glm::ivec2 coords, glm::ivec2 direction);

    /// The parents of the copies.
    struct Containers {
        Ref<Object> players, enemies, interactive, statics, effects;
    };
    const Containers& AllContainers() const { return containers; }
    Object* ContainerForElement(const CellElement& element) const;

    /// Fired by GridLighting after it has recomputed the light in the cells.
    Multicast<> OnLightingUpdated;

    float cellSize = GridView::pictureCellSize;
    float gridTilt = 45;
    Ref<GridBlueprint> blueprint;
    GridMarks markTemplates;
    // The look of the ghosts that stand where heroes will stand: the hero being planned, and the other one.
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
