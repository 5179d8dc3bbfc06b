#pragma once

#include <glm/vec2.hpp>
#include <string>
#include <vector>

#include "battle/grid/ActionPatternType.h"
#include "engine/data/HasSourceLocation.h"
#include "engine/data/LoadsAhead.h"
#include "engine/fields/RawJson.h"
#include "engine/fields/StoredDictionary.h"
#include "engine/objects/Component.h"

namespace quib {

/// The layout of a level and its own rules. The field is drawn with one character per cell, seen from above
/// with x to the right and y up; the legend explains the characters:
///
///     {"class": "GridBlueprint",
///      "field": ["  ####",
///                "##..m#",
///                "#Q...#",
///                "#Z.m.#"],
///      "legend": {"#": {"elements": ["elements/wall.json"]},
///                 "m": {"elements": ["elements/chomper.json"], "elementDirection": [-1, 0]},
///                 "D": {"elements": ["elements/door.json"],
///                       "components": [{"class": "DoorElement", "open": true}]},
///                 "Q": {"elements": ["elements/quib.json"]},
///                 "Z": {"elements": ["elements/zendri.json"]}},
///      "links": [{"from": "m", "signal": "DeathSignal", "to": "level"}]}
///
/// A dot is an empty cell and a space is a hole, unless the legend says otherwise.
class GridBlueprint : public Component, public HasSourceLocation, public LoadsAhead {
public:
    struct CellConfiguration {
        bool cellEnabled = true;
        std::vector<Ref<Tracked>> elements{};  // templates, or groups to pick from at random
        glm::ivec2 elementDirection{0};        // for elements that can turn; (0, 0): their usual direction

        // Changes to the templates: components, as in a copy of a template. Each applies to the first element
        // with a component of its class, or else to the first element.
        RawJson components{};
        std::string name{};   // for the first element here
        RawJson behaviour{};  // of a boss on this field, on top of his profile

        /// Whether it says no more than a dot does.
        bool IsDefault() const;

        BOOST_DESCRIBE_CLASS(CellConfiguration, (),
                             (cellEnabled, elements, elementDirection, components, name, behaviour), (), ())
    };

    /// Connects senders of signals with their recipients: a switch with its door, a monster with the level,
    /// which is won when the last such monster has died. Both ends are characters of the drawing, and stand
    /// for all cells with one of them.
    struct SignalLink {
        std::string from;
        std::string signal;
        std::string to;            // or "level"
        Ref<Tracked> element{};    // only this template sends; null: everything there that can
        Ref<Tracked> recipient{};  // only this template receives; null: the first in each cell that can

        BOOST_DESCRIBE_CLASS(SignalLink, (), (from, signal, to, element, recipient), (), ())
    };

    glm::ivec2 GridSize() const;
    char LetterAt(glm::ivec2 coords) const;
    /// Null if the legend lacks the character.
    const CellConfiguration* ConfigurationAt(glm::ivec2 coords) const;

    std::vector<std::string> field;  // top row first
    StoredDictionary<std::string, CellConfiguration> legend;
    std::vector<SignalLink> links;

    struct CameraLimits {
        int left = 0, right = 0, top = 0, bottom = 0;

        BOOST_DESCRIBE_CLASS(CameraLimits, (), (left, right, top, bottom), (), ())
    };
    struct CameraStart {
        glm::ivec2 coords{0};
        float zoom = 0;

        BOOST_DESCRIBE_CLASS(CameraStart, (), (coords, zoom), (), ())
    };
    // How far beyond the field the camera may look. Negative limits keep a small field still.
    CameraLimits cameraLimits;
    CameraStart cameraStart;
    glm::vec2 cameraCenterOffset{0};
    bool disableOverviewZoom = false;
    bool enemyTurnMinimalZoom = false;
    float enemyTurnMinimalZoomValue = 0;

    ActionPatternMask disabledCombos = ActionPatternMask::None;
    ActionPatternMask markInDisabledCells = ActionPatternMask::None;
    bool noAutoWinDestination = false;  // a note by level designers; no rule reads it
    float lifeAtStart = 1;              // share of the main hero's maximum
    bool disableDrops = false;
    bool disableOnlyRedOrbsDrops = false;
    bool canReturnToSpaceship = true;

private:
    /// Also creates the changed copies of templates, so they are there when the field is built.
    void LoadAhead() const override;

    BOOST_DESCRIBE_CLASS(GridBlueprint, (Component),
                         (field, legend, links, cameraLimits, cameraStart, cameraCenterOffset,
                          disableOverviewZoom, enemyTurnMinimalZoom, enemyTurnMinimalZoomValue,
                          disabledCombos, markInDisabledCells, noAutoWinDestination, lifeAtStart,
                          disableDrops, disableOnlyRedOrbsDrops, canReturnToSpaceship),
                         (), ())
};

}  // namespace quib
