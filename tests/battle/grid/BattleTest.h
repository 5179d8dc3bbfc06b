#pragma once

#include <string>
#include <vector>

#include "battle/grid/TestBattle.h"
#include "battle/grid/field/GridBlueprint.h"
#include "engine/EngineTest.h"

namespace quib {

template <class T>
    requires std::is_same_v<const T, const Cell>
void PrintTo(T* cell, std::ostream* out) {
    *out << (cell ? cell->Text() : "none");
}

/// A battle on an empty field of eight by eight cells, or on one that the test draws:
///
///     auto& lamp = Place<LampElement>({2, 3});
///     battle.SetCurrentPhase(Phase::Hazards);
class BattleTest : public EngineTest {
protected:
    void SetUp() override { Draw(std::vector<std::string>(8, "........")); }

    /// A new grid. The legend is that of GridBlueprint; its templates can be made with Template.
    Grid& Draw(std::vector<std::string> field,
               StoredDictionary<std::string, GridBlueprint::CellConfiguration> legend = {}) {
        if (grid) grid->Owner().DestroyNow();
        Object& object = Object::Create("Level");
        object.transform.SetLocalAngles({90, 0, 0});
        auto& blueprint = object.Add<GridBlueprint>([&](GridBlueprint& blueprint) {
            blueprint.field = std::move(field);
            blueprint.legend = std::move(legend);
        });
        object.Add<Grid>([&](Grid& added) {
            battle.grid = grid = &added;
            added.blueprint = &blueprint;
        });
        return *grid;
    }

    /// A template for the legend: a disabled object that elements are copied from.
    template <class T>
    T& Template(const std::string& name = "element") {
        Object& object = Object::Create(name);
        object.SetActive(false);
        return object.Add<T>();
    }

    /// Places a new element on this cell. `init(element)` runs before its first hook, and can add more
    /// components to its object.
    template <class T, class Init>
    T& Place(glm::ivec2 coords, Init init) {
        Object& object = Object::Create("element", &grid->Owner());
        object.transform.SetLocalPosition(grid->LocalPointForCell(coords));
        T& element = object.Add<T>(init);
        At(coords).AddElement(element);
        return element;
    }
    template <class T>
    T& Place(glm::ivec2 coords) {
        return Place<T>(coords, [](T&) {});
    }

    Cell& At(glm::ivec2 coords) { return grid->CellAt(coords); }

    TestBattle& battle = Make<TestBattle>("Battle");
    Ref<Grid> grid;
};

}  // namespace quib
