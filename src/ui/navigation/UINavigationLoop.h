#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/UiEvents.h"

namespace engine {
class Selectable;
struct Navigation;
}  // namespace engine

namespace quib {

/// Lets keys and gamepads step through controls in order, and from the last back to the first:
///
///     {"class": "UINavigationLoop", "loop": ["Menu/Play", "Menu/Languages", "Menu/Quit"]}
///
/// A column can contain rows, which are loops of their own, and a row can contain columns. Moving to another
/// row returns to the control last selected there.
class UINavigationLoop : public UiComponent {
public:
    enum class Direction { TopToBottom = 0, LeftToRight = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(Direction, TopToBottom, LeftToRight)

    /// Implemented by components that need to know their loop.
    struct ILoopItem {
        virtual void SetIsPartOfLoop(UINavigationLoop* loop) = 0;
    };

    /// Passes the loop to its items and updates their navigation, which other controls follow too. Called one
    /// frame after the loop was enabled; call it again if the items change.
    void UpdateLoop();

    /// Moves on from an item. Returns false if there is nowhere to go.
    bool OnMove(const Object& item, MoveEvent& event);
    void OnSelect(const Object& item);

    /// The next control after an item or an inner loop, or null.
    Selectable* FindNextSelectable(const Object& current, MoveDirection direction);
    Selectable* GetFirstSelectable() const;
    /// The control last selected here, or null if it is no longer usable.
    Selectable* GetLastSelectable() const;
    /// -1 if the item isn't in the loop.
    int FindItemIndex(const Object& item) const;

    const std::vector<Ref<Object>>& Items() const { return loop; }
    void SetItems(std::vector<Ref<Object>> items) { loop = std::move(items); }
    void SetLoop(std::vector<Ref<Object>> items, Direction direction);

protected:
    void OnEnabled() override;

private:
    Routine UpdateInNextFrame();
    void SetExplicitNavigation(Selectable& control, const Object& previous, const Object& next) const;
    void SetPerpendicularNavigation(UINavigationLoop& parent, const Object& previous, const Object& next);
    void Connect(Navigation& navigation, Selectable* previous, Selectable* next) const;
    static Selectable* ResolveSelectableToLoop(const Object& origin, const Object& neighbor);

    std::vector<Ref<Object>> loop;
    Direction direction = Direction::TopToBottom;
    bool endless = true;  // otherwise it stops at the ends
    Ref<UINavigationLoop> parentLoop;
    int lastSelectedIndex = 0;

    BOOST_DESCRIBE_CLASS(UINavigationLoop, (UiComponent), (), (), (loop, direction, endless))
};

}  // namespace quib
