#pragma once

#include <glm/vec2.hpp>
#include <string>
#include <vector>

#include "battle/grid/ActionPatternType.h"
#include "core/data/StoredDictionary.h"
#include "engine/data/LoadsAhead.h"
#include "engine/data/WrittenDown.h"
#include "engine/fields/Written.h"
#include "engine/objects/Component.h"

namespace quib {

/// The layout of a level and its own rules. The field is drawn with one character a cell, as it looks from
/// above with x to the right and y up; the legend says what they mean:
///
///     {"class": "GridBlueprint",
///      "field": ["  ####",
///                "##..m#",
///                "#Q...#",
///                "#Z.m.#"],
///      "legend": {"#": {"elements": ["elements/wall.json"]},
///                 "m": {"elements": ["elements/chomper.json"], "elementDirection": [-1, 0]},
///                 "D": {"elements": ["elements/door.json"],
///                       "components": [{"class": "DoorElement", "opened": true}]},
///                 "Q": {"elements": ["elements/quib.json"]},
///                 "Z": {"elements": ["elements/zendri.json"]}},
///      "links": [{"from": "m", "signal": "DeathSignal", "to": "level"}]}
///
/// A dot is an empty cell and a space is a hole, unless the legend says something else.
class GridBlueprint : public Component, public WrittenDown, public LoadsAhead {
public:
    struct CellConfiguration {
        bool cellEnabled = true;
        std::vector<Ref<Tracked>> elements{};  // templates, or groups to pick one from at random
        glm::ivec2 elementDirection{0};        // where those look that can move; none: where they always do

        // What is different about the templates here: components, as in a copy of a template. Each belongs to
        // the first element that has one of its class, else to the first.
        Written components{};
        std::string name{};   // of the first one here
        Written behaviour{};  // what a boss does on this field; the rest is in his profile

        BOOST_DESCRIBE_CLASS(CellConfiguration, (),
                             (cellEnabled, elements, elementDirection, components, name, behaviour), (), ())
    };

    /// Elements send signals to others: a switch to its door, a monster to the level, which is won when the
    /// last of them has died. Both ends are characters of the drawing, and mean all cells with one of them.
    struct SignalLink {
        std::string from;
        std::string signal;
        std::string to;            // or "level"
        Ref<Tracked> element{};    // the one there that sends it; none: all that can
        Ref<Tracked> recipient{};  // the one there that receives it; none: the first that can

        BOOST_DESCRIBE_CLASS(SignalLink, (), (from, signal, to, element, recipient), (), ())
    };

    glm::ivec2 GridSize() const;
    /// The character drawn there.
    char LetterAt(glm::ivec2 coords) const;
    /// None for a character that the legend lacks.
    const CellConfiguration* ConfigurationAt(glm::ivec2 coords) const;

    std::vector<std::string> field;  // the top row first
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
    // How much farther than the field it may look. Below 0 less far: then a small field stays where it is.
    CameraLimits cameraLimits;
    CameraStart cameraStart;
    glm::vec2 cameraCenterOffset{0};
    bool disableOverviewZoom = false;
    bool enemyTurnMinimalZoom = false;
    float enemyTurnMinimalZoomValue = 0;

    ActionPatternMask disabledCombos = ActionPatternMask::None;
    ActionPatternMask markInDisabledCells = ActionPatternMask::None;
    bool noAutoWinDestination = false;  // a note by level designers; no rule asks for it
    float lifeAtStart = 1;              // of all that the main hero can have
    bool disableDrops = false;
    bool disableOnlyRedOrbsDrops = false;
    bool canReturnToSpaceship = true;

private:
    /// Where the legend changes a template, its copy is there when the field is built.
    void LoadAhead() const override;

    BOOST_DESCRIBE_CLASS(GridBlueprint, (Component),
                         (field, legend, links, cameraLimits, cameraStart, cameraCenterOffset,
                          disableOverviewZoom, enemyTurnMinimalZoom, enemyTurnMinimalZoomValue,
                          disabledCombos, markInDisabledCells, noAutoWinDestination, lifeAtStart,
                          disableDrops, disableOnlyRedOrbsDrops, canReturnToSpaceship),
                         (), ())
};

}  // namespace quib
