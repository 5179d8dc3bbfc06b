/*
 * Sorts the tiles by how their four quarters are lit, so that Find needs just one lookup. OnLoaded
 * enters each tile as it is and once more for each rotation it allows. The keys of tiles and of
 * cells are both packed by ToCornerLighting, which is why they can be compared directly.
 */
#include "spare/battle/ShadowTileSet.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(ShadowTileSet)

void ShadowTileSet::OnLoaded() {
    // Loading again would otherwise enter every tile twice.
    tileLibrary.clear();
    for (const TileDef& tile : tiles) {
        const TileLighting lighting = ToCornerLighting(int(tile.topRight), TopRightShift) |
                                      ToCornerLighting(int(tile.bottomRight), BottomRightShift) |
                                      ToCornerLighting(int(tile.bottomLeft), BottomLeftShift) |
                                      ToCornerLighting(int(tile.topLeft), TopLeftShift);
        AddTile(tile, lighting, TextureRotation::None);
        // A tile lit alike in all quarters that allows all rotations gets four entries under the
        // same key.
        if (HasAny(tile.rotation, TileRotation::CW90))
            AddTile(tile, Rotate90(lighting), TextureRotation::CW90);
        if (HasAny(tile.rotation, TileRotation::CW180))
            AddTile(tile, Rotate180(lighting), TextureRotation::CW180);
        if (HasAny(tile.rotation, TileRotation::CW270))
            AddTile(tile, Rotate270(lighting), TextureRotation::CW270);
    }
}

// The tile is a copy, so setting its rotation leaves the one in `tiles` unchanged.
void ShadowTileSet::AddTile(TileDef tile, TileLighting lighting, TextureRotation rotation) {
    tile.textureRotation = rotation;
    tileLibrary[lighting].push_back(tile);
}

const std::vector<ShadowTileSet::TileDef>& ShadowTileSet::Find(TileLighting lighting) const {
    // Static, because the caller gets a reference that has to outlive the call.
    static const std::vector<TileDef> none;
    const auto found = tileLibrary.find(lighting);
    return found == tileLibrary.end() ? none : found->second;
}

TileLighting ShadowTileSet::ToTileLighting(CellLighting lighting, int cornerShift) {
    const bool isLight = HasAny(lighting, CellLighting::Light);
    return ToCornerLighting(int(isLight ? CellLighting::Light : lighting), cornerShift);
}

int ShadowTileSet::GetCornerLighting(TileLighting lighting, int cornerShift) {
    return int(lighting) >> cornerShift & GenericMask;
}

TileLighting ShadowTileSet::ToCornerLighting(int value, int cornerShift) {
    // The mask keeps a value from spilling into the next quarter. 2 at TopRightShift is 2 << 6 =
    // 128, TopRightLight.
    return TileLighting((value & GenericMask) << cornerShift);
}

// Each quarter passes its light to the next one clockwise: TopRightLight, 128, becomes
// BottomRightLight, 8192.
TileLighting ShadowTileSet::Rotate90(TileLighting light) {
    return ToCornerLighting(GetCornerLighting(light, TopRightShift), BottomRightShift) |
           ToCornerLighting(GetCornerLighting(light, BottomRightShift), BottomLeftShift) |
           ToCornerLighting(GetCornerLighting(light, BottomLeftShift), TopLeftShift) |
           ToCornerLighting(GetCornerLighting(light, TopLeftShift), TopRightShift);
}

}  // namespace quib
