#pragma once

#include <glm/vec2.hpp>
#include <memory>
#include <optional>
#include <vector>

#include "battle/grid/view/CellMark.h"

namespace quib {

/// How a cell is marked.
struct Marking {
    const Object& mark;  // the template of what is seen
    MarkTag tag = MarkTag::None;
    std::optional<Color> color{};  // without one it is magenta, so that somebody notices
    DamageType damageType = DamageType::Regular;
    glm::ivec2 direction{0};  // none: where the element looks
    bool isCertain = false;   // as CellMark has it
};

/// What an element paints on cells to show what it is about to do:
///
///     marks.MarkCell(target, {*markTemplate, MarkTag::Attack, red});
///     ...
///     marks.ClearMarks(MarkTag::Attack);
///
/// A plan changes many times in a turn, so the objects are used again. They go when the element leaves the
/// grid.
class ElementMarks {
public:
    explicit ElementMarks(CellElement& element);
    ~ElementMarks();

    /// What is seen now. None beyond the edge and in a hole.
    Object* MarkCell(glm::ivec2 coords, const Marking& marking);
    Object* MarkCell(Cell& cell, const Marking& marking);
    /// Marks holes, too.
    Object* MarkCellWithDisabled(glm::ivec2 coords, const Marking& marking);
    Object& MarkCellWithDisabled(Cell& cell, const Marking& marking);

    /// Removes the marks on this cell; without a tag, all of them.
    void RemoveMark(glm::ivec2 coords, MarkTag tag);
    void RemoveMark(const Object& markInstance);
    void ClearMarks();
    /// Exactly these: MarkTag::None means those without a tag.
    void ClearMarks(MarkTag tag);
    std::vector<Ref<CellMark>> EnumerateMarks(MarkTag tag) const;

    /// The attack that these marks announce will strike this cell after all, or won't. Until it is marked
    /// again or all is as it was announced.
    void Correct(Cell& cell, bool isStruck);
    void TakeBackCorrections();
    /// Nothing is left of the attack.
    bool IsAttackCalledOff() const;

    /// With their objects.
    void Destroy();

private:
    /// The marks of one template. Those that can be seen come first.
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
