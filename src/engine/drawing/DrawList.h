#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <span>
#include <utility>
#include <vector>

#include "engine/basics/Rect.h"

namespace engine {

class Material;
class Texture;

/// A vertex in the world. The texture's upper left pixel is at uv 0, 0.
struct DrawVertex {
    glm::vec3 position;
    glm::vec2 uv;
    uint32_t color;  // Color::Premultiplied()
};

/// Everything is sorted by these, the smallest at the back. Between equals the texture decides, so that many
/// things can be drawn at once. Give things that overlap different orders.
struct DrawOrder {
    int layer = 0;
    int order = 0;
    float depth = 0;
    int sequence = 0;

    bool operator==(const DrawOrder&) const = default;
};

struct DrawStyle {
    const Texture* texture = nullptr;    // null: plain colour
    const Material* material = nullptr;  // null: the picture as it is, tinted
    const Rect* clip = nullptr;          // in 2D world units; nothing is drawn outside
};

/// From where the world is seen, and at what scale.
struct DrawView {
    glm::vec3 origin{0};
    glm::vec3 right{1, 0, 0}, up{0, 1, 0}, ahead{0, 0, 1};
    glm::vec3 sortAxis{0, 0, 1};     // whatever is farther along it lies behind
    glm::vec2 halfSize{6.4f, 3.6f};  // in units
    float pixelsPerUnit = 100;
};

/// Collects what renderers, text and UI draw, in any order, and turns it into few large batches:
///
///     list.SetOrder({.layer = 1, .order = 5});
///     list.AddQuad({.texture = &glyphs}, corners);
///
/// Needs no window. Allocates nothing when it is reused.
class DrawList {
public:
    /// Drops everything that was added.
    void Start(const DrawView& view);
    const DrawView& View() const { return view; }

    /// The scale of the camera's view, for which pictures and glyphs have to be sharp.
    float PixelsPerUnit() const { return view.pixelsPerUnit; }
    /// Whether any part of this ball could be visible. Otherwise nothing need be added.
    bool Sees(glm::vec3 center, float radius) const;

    /// The DrawOrder::depth of something at this place.
    float DepthAt(glm::vec3 place) const;

    /// For everything added from now on.
    void SetOrder(const DrawOrder& value);
    const DrawOrder& Order() const { return orders.back(); }
    /// Everything added from now on lies above what was added before with the same layer, order and depth.
    void AdvanceSequence();
    /// Sets the material of everything that is added without one. Returns the previous one; null is plain.
    const Material* SetDefaultMaterial(const Material* material) {
        return std::exchange(defaultMaterial, material);
    }

    /// The corners go round the quad.
    void AddQuad(const DrawStyle& style, const DrawVertex (&corners)[4]);
    void AddTriangles(const DrawStyle& style, std::span<const DrawVertex> vertices,
                      std::span<const uint16_t> indices);

    /// Triangles that are drawn in one call.
    struct Batch {
        const Texture* texture;
        const Material* material;
        bool isClipped;
        Rect clip;
        uint32_t firstIndex;
        uint32_t indexCount;
    };
    /// Sorts everything. The batches then refer to Indices(), and those to Vertices().
    const std::vector<Batch>& Sort();
    const std::vector<DrawVertex>& Vertices() const { return vertices; }
    const std::vector<uint32_t>& Indices() const { return indices; }

private:
    struct Style {
        const Texture* texture;
        const Material* material;
        bool isClipped;
        Rect clip;

        bool operator==(const Style&) const = default;
    };
    /// Triangles that stay together. Quads have no indices of their own.
    struct Piece {
        uint32_t order;
        uint32_t style;
        uint32_t firstVertex;
        uint32_t firstIndex;
        uint32_t indexCount;
    };
    struct SortKey {
        uint64_t layerAndOrder;
        uint64_t depthAndSequence;
        uint32_t rank;  // of its style
        uint32_t piece;
    };

    uint32_t FindStyle(const DrawStyle& style);
    void RankStyles();
    void SortKeys();
    template <class Digit>
    void SortKeysBy(const Digit& digit);
    uint32_t* WriteIndices(const Piece& piece, uint32_t* to) const;

    DrawView view;
    std::vector<DrawOrder> orders{DrawOrder()};
    int lastSequence = 0;
    const Material* defaultMaterial = nullptr;
    std::vector<Style> styles;
    std::vector<uint32_t> styleRanks;
    std::vector<uint32_t> styleOrder;
    std::vector<Piece> pieces;
    std::vector<DrawVertex> vertices;
    std::vector<uint16_t> pieceIndices;
    size_t indexCount = 0;  // of all pieces, quads included

    std::vector<SortKey> keys, sortedKeys;
    std::vector<uint32_t> indices;
    std::vector<Batch> batches;
};

}  // namespace engine
