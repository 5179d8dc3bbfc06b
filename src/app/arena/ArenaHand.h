#pragma once

#include "app/arena/ArenaPathPlanner.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/input/ActionReference.h"
#include "engine/input/InputAction.h"
#include "engine/ui/LocalizedText.h"

namespace quib {

class ArenaCursor;

/// What the player does in the arena: he chooses a cell, and the tool that he has taken says what happens.
class ArenaHand : public Component {
public:
    enum class Tool { Strike, Push, Fire, Wake };
    BOOST_DESCRIBE_NESTED_ENUM(Tool, Strike, Push, Fire, Wake)

    Tool CurrentTool() const { return tool; }
    void Take(Tool value);
    Multicast<> OnToolChanged;

    ArenaHero* ChosenHero() const { return hero.Get(); }

protected:
    void OnEnabled() override;
    void OnFirstFrame() override { ChooseNextHero(); }
    void OnLateFrame() override;

private:
    void ChooseNextHero();
    void NextHeroPerformed(const ActionEvent&) { ChooseNextHero(); }
    void NextToolPerformed(const ActionEvent&);

    void Pointed();
    void Chosen(Cell& cell, bool wasPointedBefore);
    void Choose(ArenaHero* value);

    void Send(Cell& cell, bool mayWalk);
    void SetOnFire(Cell& cell);
    void Wake(Cell& cell);

    ActionReference nextHero, nextTool;
    Ref<LineRenderer> pathLine;
    Ref<Object> pathMark, targetMark;    // templates for a cell
    Ref<LocalizedText> hint;             // what to do with the tool
    Ref<Object> heroMark;                // lies under the chosen one
    Ref<Object> fireEffect, wakeEffect;  // templates for a cell

    Tool tool = Tool::Strike;
    Ref<ArenaCursor> cursor;
    Ref<ArenaHero> hero;
    ArenaPathPlanner planner;

    BOOST_DESCRIBE_CLASS(ArenaHand, (Component), (), (),
                         (nextHero, nextTool, pathLine, pathMark, targetMark, hint, heroMark, fireEffect,
                          wakeEffect))
};

}  // namespace quib
