/*
 * Gathers quads and triangles as pieces that refer to shared lists of orders, styles and vertices,
 * then turns them into batches. Start comes first for each new picture. Sort builds a key for each
 * piece, sorts the keys, writes the indices in that order and opens a new batch wherever the style
 * changes. Its results live in members that are reused, so they hold until the next Sort.
 */
#include "engine/drawing/DrawList.h"

#include <algorithm>
#include <bit>
#include <glm/geometric.hpp>
#include <numeric>

#include "engine/drawing/Material.h"
#include "engine/drawing/Texture.h"

namespace engine {

void DrawList::Start(const DrawView& value) {
    view = value;
    // There is always at least one order, since SetOrder, Order and the added pieces rely on the
    // last one.
    orders.assign(1, DrawOrder());
    lastSequence = 0;
    styles.clear();
    pieces.clear();
    vertices.clear();
    pieceIndices.clear();
    indexCount = 0;
}

bool DrawList::Sees(glm::vec3 center, float radius) const {
    // Distance along the view's direction doesn't matter, as nothing here cuts off what is near or
    // far.
    glm::vec3 from = center - view.origin;
    return std::abs(glm::dot(from, view.right)) <= view.halfSize.x + radius &&
           std::abs(glm::dot(from, view.up)) <= view.halfSize.y + radius;
}

float DrawList::DepthAt(glm::vec3 place) const {
    // Negated, because the smallest depth is drawn first and what is farther along the axis has to
    // lie behind.
    return -glm::dot(place, view.sortAxis);
}

void DrawList::SetOrder(const DrawOrder& value) {
    // Pieces refer to orders by index, so a change appends an entry and never alters one in use.
    if (!(value == orders.back())) orders.push_back(value);
    // Remembers the highest sequence, not the latest: after 5 and then 2, AdvanceSequence goes on
    // with 6, not 3.
    lastSequence = std::max(lastSequence, value.sequence);
}

void DrawList::AdvanceSequence() {
    DrawOrder above = orders.back();
    above.sequence = lastSequence + 1;
    SetOrder(above);
}

void DrawList::AddQuad(const DrawStyle& style, const DrawVertex (&corners)[4]) {
    // An index count of 0 marks a quad, for which WriteIndices supplies the six indices counted
    // below.
    pieces.push_back({uint32_t(orders.size() - 1), FindStyle(style), uint32_t(vertices.size()), 0, 0});
    for (const DrawVertex& corner : corners)
        vertices.push_back(corner);
    indexCount += 6;
}

void DrawList::AddTriangles(const DrawStyle& style, std::span<const DrawVertex> added,
                            std::span<const uint16_t> addedIndices) {
    // A piece without indices would be taken for a quad and drawn from vertices that aren't its
    // own.
    if (addedIndices.empty()) return;
    pieces.push_back({uint32_t(orders.size() - 1), FindStyle(style), uint32_t(vertices.size()),
                      uint32_t(pieceIndices.size()), uint32_t(addedIndices.size())});
    vertices.insert(vertices.end(), added.begin(), added.end());
    pieceIndices.insert(pieceIndices.end(), addedIndices.begin(), addedIndices.end());
    indexCount += addedIndices.size();
}

uint32_t DrawList::FindStyle(const DrawStyle& style) {
    const Material* material = style.material ? style.material : defaultMaterial;
    // The clip is copied, so the caller's rectangle need not outlive the call. The default
    // material is settled here too, and changing it later leaves earlier pieces as they are.
    Style wanted{style.texture, material, style.clip != nullptr, style.clip ? *style.clip : Rect()};
    // Neighbours mostly share a style, and there are few.
    for (size_t i = styles.size(); i-- > 0;)
        if (styles[i] == wanted) return uint32_t(i);
    styles.push_back(wanted);
    return uint32_t(styles.size() - 1);
}

/// Ranks styles by what stays the same from frame to frame. Otherwise things of equal order would flicker
/// when something else comes into view.
void DrawList::RankStyles() {
    // Styles that differ only in their clip tie on both keys, and then the one that was added
    // first goes first.
    auto key = [&](uint32_t style) {
        const Style& one = styles[style];
        return std::tuple(one.texture ? one.texture->Id().Key() : 0,
                          one.material ? one.material->Id().Key() : 0, style);
    };
    styleOrder.resize(styles.size());
    std::iota(styleOrder.begin(), styleOrder.end(), 0);
    std::sort(styleOrder.begin(), styleOrder.end(),
              [&](uint32_t one, uint32_t other) { return key(one) < key(other); });
    styleRanks.resize(styles.size());
    // Turns the order round into ranks: the order 2, 0, 1 gives style 2 rank 0, style 0 rank 1 and
    // style 1 rank 2.
    for (uint32_t i = 0; i < styleOrder.size(); ++i)
        styleRanks[styleOrder[i]] = i;
}

// Unsigned numbers that sort in the same order.

static uint64_t Unsigned(int value) {
    // Flipping the sign bit puts negative numbers below the others: -1 becomes 0x7FFFFFFF and 0
    // becomes 0x80000000.
    return uint32_t(value) ^ 0x80000000u;
}

static uint64_t Unsigned(float value) {
    uint32_t bits = std::bit_cast<uint32_t>(value + 0.0f);  // no -0
    // The bits of negative floats grow with their magnitude, so they are all inverted: -2 becomes
    // 0x3FFFFFFF and -1 becomes 0x407FFFFF. The others just get the top bit, which makes 1
    // 0xBF800000.
    return bits & 0x80000000u ? ~bits : bits | 0x80000000u;
}

/// One pass of a radix sort: 256 buckets, each in the order in which its keys came.
template <class Digit>
void DrawList::SortKeysBy(const Digit& digit) {
    uint32_t starts[256] = {};
    for (const SortKey& key : keys)
        ++starts[digit(key)];
    uint32_t start = 0;
    // Turns counts into the first position of each bucket: 3, 0, 2 becomes 0, 3, 3.
    for (uint32_t& one : starts)
        start += std::exchange(one, start);
    for (const SortKey& key : keys)
        sortedKeys[starts[digit(key)]++] = key;
    std::swap(keys, sortedKeys);
}

/// From the least significant digit up, skipping those that are the same in all keys: mostly two or three are
/// left.
void DrawList::SortKeys() {
    sortedKeys.resize(keys.size());
    SortKey differing{};
    for (const SortKey& key : keys) {
        // A bit stays 0 only if all keys agree with the first one in it, so a digit of 0 means
        // that its pass would change nothing.
        differing.layerAndOrder |= key.layerAndOrder ^ keys[0].layerAndOrder;
        differing.depthAndSequence |= key.depthAndSequence ^ keys[0].depthAndSequence;
        differing.rank |= key.rank ^ keys[0].rank;
    }
    // The rank counts least and so goes first. Each pass keeps the order of equal digits, so later
    // passes for depth, sequence, layer and order overrule it without undoing it among equals.
    for (int shift = 0; shift < 32; shift += 8)
        if (differing.rank >> shift & 255)
            SortKeysBy([shift](const SortKey& key) { return key.rank >> shift & 255; });
    for (int shift = 0; shift < 64; shift += 8)
        if (differing.depthAndSequence >> shift & 255)
            SortKeysBy([shift](const SortKey& key) { return key.depthAndSequence >> shift & 255; });
    for (int shift = 0; shift < 64; shift += 8)
        if (differing.layerAndOrder >> shift & 255)
            SortKeysBy([shift](const SortKey& key) { return key.layerAndOrder >> shift & 255; });
}

uint32_t* DrawList::WriteIndices(const Piece& piece, uint32_t* to) const {
    uint32_t first = piece.firstVertex;
    if (piece.indexCount == 0) {
        // Two triangles that share the diagonal from corner 0 to corner 2, which is why the
        // corners must go round the quad.
        for (uint32_t corner : {0, 1, 2, 0, 2, 3})
            *to++ = first + corner;
        return to;
    }
    // A piece's indices count from its own first vertex; adding that makes them valid for the
    // whole list.
    for (uint32_t i = 0; i < piece.indexCount; ++i)
        *to++ = first + pieceIndices[piece.firstIndex + i];
    return to;
}

const std::vector<DrawList::Batch>& DrawList::Sort() {
    RankStyles();
    keys.clear();
    for (const Piece& piece : pieces) {
        const DrawOrder& order = orders[piece.order];
        // The upper half decides first: layer 1 with order -1 lies above all of layer 0 and below
        // layer 1 with order 0. Pieces equal in everything stay as they were added.
        keys.push_back({Unsigned(order.layer) << 32 | Unsigned(order.order),
                        Unsigned(order.depth) << 32 | Unsigned(order.sequence), styleRanks[piece.style],
                        uint32_t(&piece - pieces.data())});
    }
    SortKeys();

    // The exact total has to be there beforehand, because WriteIndices writes through a bare
    // pointer without checking for the end.
    indices.resize(indexCount);
    uint32_t* end = indices.data();
    batches.clear();
    uint32_t lastStyle = ~0u;
    for (const SortKey& key : keys) {
        const Piece& piece = pieces[key.piece];
        // Only neighbours are joined: the styles A, A, B, A make three batches, since joining the
        // last A with the first two would break the order.
        if (piece.style != lastStyle) {
            const Style& style = styles[piece.style];
            batches.push_back({style.texture, style.material, style.isClipped, style.clip,
                               uint32_t(end - indices.data()), 0});
            lastStyle = piece.style;
        }
        end = WriteIndices(piece, end);
        batches.back().indexCount = uint32_t(end - indices.data()) - batches.back().firstIndex;
    }
    return batches;
}

}  // namespace engine
