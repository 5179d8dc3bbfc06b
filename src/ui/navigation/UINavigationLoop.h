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

/// Controls that keys and gamepads walk through in their order, and from the last on to the first:
///
///     {"class": "UINavigationLoop", "loop": ["Menu/Play", "Menu/Languages", "Menu/Quit"]}
///
/// A column may contain rows, which are loops of their own, and a row columns. Moving on to another row leads
/// to the control that was last selected there.
class UINavigationLoop : public UiComponent {
public:
    enum class Direction { TopToBottom = 0, LeftToRight = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(Direction, TopToBottom, LeftToRight)

    /// A component of a control that wants to know its loop.
    struct ILoopItem {
        virtual void SetIsPartOfLoop(UINavigationLoop* loop) = 0;
    };

    /// Tells all items of their loop and writes it into their own navigation, which is what other controls
    /// follow. It happens one frame after the loop has been enabled; call it when its items change later.
    void UpdateLoop();

    /// Moves on from an item; says whether there is a control to go to.
    bool OnMove(const Object& item, MoveEvent& event);
    void OnSelect(const Object& item);

    /// The next one after an item or an inner loop. None if there is nowhere to go.
    Selectable* FindNextSelectable(const Object& current, MoveDirection direction);
    Selectable* GetFirstSelectable() const;
    /// The one last selected here, if it can still be used.
    Selectable* GetLastSelectable() const;
    /// -1 for what isn't in the loop.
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
    bool endless = true;  // otherwise the selection stays at its ends
    Ref<UINavigationLoop> parentLoop;
    int lastSelectedIndex = 0;

    BOOST_DESCRIBE_CLASS(UINavigationLoop, (UiComponent), (), (), (loop, direction, endless))
};

}  // namespace quib
