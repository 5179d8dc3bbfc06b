/*
 * Builds the field of a level and places copies of templates on it. Enabling the component makes
 * the containers, then the view and the cells, and then lets GridBuilder fill them from the
 * blueprint. CopyElement puts elements into the container for their kind, while InstantiateInCell
 * puts marks and effects into the one for effects. Other methods convert between the plane of the
 * cells and the world.
 */
#include "battle/grid/field/Grid.h"

#include <algorithm>
#include <stdexcept>

#include "battle/grid/LevelPart.h"
#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/field/GridBuilder.h"
#include "battle/grid/field/GridSorted.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Copy.h"

namespace quib {

REGISTER_COMPONENT(Grid)

void Grid::OnEnabled() {
    if (!Check(bool(blueprint), "Grid has no Blueprint set (on {0})", Owner().Name()))
        return SetEnabled(false);
    LevelPart::BeginLevel();
    MakeContainers();
    MakeCells();
    // Copies need the containers as parents and the view for their positions, so the builder comes
    // last.
    GridBuilder(*this, *blueprint).Build();
}

/// Destroys the old containers, and with them everything from an earlier build.
void Grid::MakeContainers() {
    auto make = [&](Ref<Object>& container, const char* name) {
        if (container) container->DestroyNow();
        container = &Object::Create(name, &Owner());
    };
    make(containers.players, "Players");
    make(containers.enemies, "Enemies");
    make(containers.interactive, "Interactive");
    make(containers.statics, "Static");
    make(containers.effects, "Effects");
}

void Grid::MakeCells() {
    size = blueprint->GridSize();
    view = GridView(size, cellSize, gridTilt);
    cells.clear();
    // TryCellAt counts on this order, x outside and y inside: on a field of 3 by 2, cell (1, 0) is
    // made third and found at 1 * 2 + 0 = 2.
    for (int x = 0; x < size.x; ++x)
        for (int y = 0; y < size.y; ++y)
            cells.push_back(std::make_unique<Cell>(*this, glm::ivec2(x, y)));
}

Cell& Grid::CellAt(glm::ivec2 coords) const {
    if (Cell* cell = TryCellAt(coords)) return *cell;
    throw std::out_of_range("the grid has no cell at " + std::to_string(coords.x) + ", " +
                            std::to_string(coords.y));
}

// Drops the height above the field, so a point off its plane doesn't come back the same from
// InternalToWorldPoint.
glm::vec2 Grid::WorldToInternalPoint(glm::vec3 world) const {
    return view.InverseTransformPoint(glm::vec2(Owner().transform.ToLocal(world)));
}

glm::vec3 Grid::InternalToWorldPoint(glm::vec2 internalPoint) const {
    return Owner().transform.ToWorld({view.TransformPoint(internalPoint), 0});
}

Rect Grid::GetCameraWorldRect() const {
    // The outer edges of the field, shifted by half a cell: 4 by 3 cells of size 2 reach from (-1,
    // -1) to (7, 5).
    const glm::vec2 first(-cellSize / 2), last = glm::vec2(size) * cellSize + first;
    auto toWorld = [&](float x, float y) {
        const glm::vec3 point = InternalToWorldPoint({x, y});
        return glm::vec2(point.x, point.z);
    };
    // Each side comes from one corner of the tilted field: the first corner gives the left, the
    // last one the right, and the other two the bottom and the top.
    const glm::vec2 left = toWorld(first.x, first.y), right = toWorld(last.x, last.y);
    const glm::vec2 bottom = toWorld(last.x, first.y), top = toWorld(first.x, last.y);
    const auto& limits = blueprint->cameraLimits;
    const glm::vec2 min(left.x - limits.left, bottom.y - limits.bottom);
    return {min, glm::vec2(right.x + limits.right, top.y + limits.top) - min};
}

Object* Grid::ContainerForElement(const CellElement& element) const {
    if (element.Is(ElementKind::Player | ElementKind::PlayerGhost)) return containers.players.Get();
    if (element.Is(ElementKind::Enemy)) return containers.enemies.Get();
    // Compares the exact class, so an object of any subclass of CellElement counts as interactive.
    const bool isPlain = typeid(element) == typeid(CellElement);  // walls and the like
    return (isPlain ? containers.statics : containers.interactive).Get();
}

CellElement* Grid::InstantiateElementOrGroup(Tracked* templateOrGroup, glm::ivec2 coords) {
    CellElement* original = CellElement::ToCellElement(templateOrGroup);
    return original ? &CopyElement(*original, coords, templateOrGroup) : nullptr;
}

CellElement& Grid::CopyElement(const CellElement& original, glm::ivec2 coords, Tracked* templateOrGroup) {
    const auto& components = original.Owner().Components();
    // Counts on the copy having its components in the same order as the original, so that this
    // index finds the matching element there.
    const auto index = std::ranges::find(components, &original) - components.begin();
    CellElement* element = nullptr;
    Copy(original.Owner(), [&](Object& copy) {
        copy.SetParent(ContainerForElement(original));
        copy.transform.SetLocalPosition(LocalPointForCell(coords));
        copy.transform.SetLocalAngle(0);
        copy.SetActive(true);
        element = static_cast<CellElement*>(copy.Components()[index].Get());
        element->WasInstantiatedFrom(templateOrGroup ? templateOrGroup : &original.Owner());
    });
    return *element;
}

Object& Grid::InstantiateInCell(const Object& original, glm::ivec2 coords) {
    Object& copy = Copy(original, [&](Object& copy) {
        copy.SetParent(containers.effects.Get());
        copy.transform.SetLocalPosition(LocalPointForCell(coords));
        copy.SetActive(true);
    });
    for (GridSorted* sorted : copy.AllInChildren<GridSorted>())
        sorted->Sort(*this, coords);
    return copy;
}

Object& Grid::InstantiateInCell(const Object& original, glm::ivec2 coords, glm::ivec2 direction) {
    Object& copy = InstantiateInCell(original, coords);
    // Without a direction, the template's own angle stays.
    if (direction != glm::ivec2(0)) copy.transform.SetLocalAngle(GridView::AngleOnPicture(direction));
    return copy;
}

}  // namespace quib
