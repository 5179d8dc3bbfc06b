#pragma once

#include "engine/ui/LayoutGroup.h"

namespace engine {

/// Arranges its children in a line. By default they keep their sizes. Those that it controls get the size
/// they prefer, and those that expand share the spare room.
class UiLine : public LayoutGroup {
public:
    void SetSpacing(float value);
    void SetControl(bool width, bool height);
    void SetExpand(bool width, bool height);

    LayoutSize Measure(int axis) override;
    void SetLayout(int axis) override;

protected:
    explicit UiLine(int along) : along(along) {}

private:
    LayoutSize SizeOf(UiRect& item, int axis) const;
    void SetAlong(const std::vector<UiRect*>& items);
    void SetAcross(const std::vector<UiRect*>& items);

    const int along;  // 0: a row
    float spacing = 0;
    bool controlsWidth = false, controlsHeight = false;
    bool expandsWidth = false, expandsHeight = false;

    BOOST_DESCRIBE_CLASS(UiLine, (LayoutGroup), (), (),
                         (spacing, controlsWidth, controlsHeight, expandsWidth, expandsHeight))
};

/// From left to right.
class UiRow : public UiLine {
public:
    UiRow() : UiLine(0) {}

    BOOST_DESCRIBE_CLASS(UiRow, (UiLine), (), (), ())
};

/// From top to bottom.
class UiColumn : public UiLine {
public:
    UiColumn() : UiLine(1) {}

    BOOST_DESCRIBE_CLASS(UiColumn, (UiLine), (), (), ())
};

}  // namespace engine
