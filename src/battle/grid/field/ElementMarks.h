#pragma once

#include <glm/vec2.hpp>
#include <memory>
#include <optional>
#include <vector>

#include "battle/grid/view/CellMark.h"

namespace quib {

/// Describes a mark on a cell.
struct Marking {
    const Object& mark;  // the template for its object
    MarkTag tag = MarkTag::None;
    std::optional<Color> color{};  // if missing: magenta, so that somebody notices
    DamageType damageType = DamageType::Regular;
    glm::ivec2 direction{0};  // (0, 0): where the element looks
    bool isCertain = false;   // see CellMark
};

/// What an element paints on cells to show what it is about to do:
///
///     marks.MarkCell(target, {*markTemplate, MarkTag::Attack, red});
///     ...
///     marks.ClearMarks(MarkTag::Attack);
///
/// A plan changes many times in a turn, so the objects are pooled until the element leaves the grid.
class ElementMarks {
public:
    explicit ElementMarks(CellElement& element);
    ~ElementMarks();

    /// Returns the mark's object. Null beyond the edge and in holes.
    Object* MarkCell(glm::ivec2 coords, const Marking& marking);
    Object* MarkCell(Cell& cell, const Marking& marking);
    /// These mark holes, too.
    Object* MarkCellWithDisabled(glm::ivec2 coords, const Marking& marking);
    Object& MarkCellWithDisabled(Cell& cell, const Marking& marking);

    /// Removes the marks with this tag from the cell; MarkTag::None removes all.
    void RemoveMark(glm::ivec2 coords, MarkTag tag);
    void RemoveMark(const Object& markInstance);
    void ClearMarks();
    /// Clears only marks with exactly this tag; MarkTag::None clears those without one.
    void ClearMarks(MarkTag tag);
    std::vector<Ref<CellMark>> EnumerateMarks(MarkTag tag) const;

    /// Corrects an announced attack: it will strike this cell after all, or won't. Lasts until the attack is
    /// marked again or the corrections are taken back.
    void Correct(Cell& cell, bool isStruck);
    void ClearCorrections();
    /// Whether the corrections leave nothing of the attack.
    bool IsAttackCancelled() const;

    /// Clears all marks and destroys their objects.
    void Destroy();

private:
    /// The marks made from one template, active ones first.
    struct Pool {
        Ref<const Object> original;
        std::vector<std::unique_ptr<CellMark>> marks{};
        size_t activeCount = 0;
    };

    static void SetHidden(CellMark& mark, bool value);
    CellMark& Take(Cell& cell, const Object& original);
    CellMark& Make(Cell& cell, Pool& pool);
    void Show(CellMark& mark, glm::ivec2 direction) const;
    template <class IsMeant>
    void RemoveWhere(IsMeant isMeant);

    CellElement& element;
    std::vector<Pool> pools;
};

}  // namespace quib
