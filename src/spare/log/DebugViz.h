#pragma once

#include "core/Engine.h"
#include "engine/basics/Color.h"

/// Draws debug shapes into the world. These are stubs that draw nothing, for code shared with programs that
/// have an implementation.
namespace quib::DebugViz {

inline bool enableVisualisations = true;
inline Color defaultColor{0, 0, 1, 1};
inline float defaultDuration = 3;  // seconds
inline float pointCrossSize = 10;
inline Color textColor{1, 1, 1, 1};
inline float textSize = 10;
inline float defaultTimeScale = 0;
inline float defaultValueScale = 0;

template <class... Arguments>
void Point(const Arguments&...) {}
template <class... Arguments>
void Line(const Arguments&...) {}
template <class... Arguments>
void Ray(const Arguments&...) {}
template <class... Arguments>
void Arrow(const Arguments&...) {}
template <class... Arguments>
void Sphere(const Arguments&...) {}
template <class... Arguments>
void Cube(const Arguments&...) {}
template <class... Arguments>
void Bounds(const Arguments&...) {}
template <class... Arguments>
void Text3D(const Arguments&...) {}
template <class... Arguments>
void ConfigureGraph(const Arguments&...) {}
template <class... Arguments>
void Graph(const Arguments&...) {}

}  // namespace quib::DebugViz
