#pragma once

#include <boost/describe/enum.hpp>
#include <map>
#include <vector>

#include "battle/grid/field/Cell.h"
#include "engine/data/Asset.h"
#include "engine/drawing/Sprite.h"

namespace quib {

BOOST_DESCRIBE_ENUM(CellLighting, NoLight, Twilight, Light)

/// How the four quarters of a tile are lit, packed into one number: six bits for each, clockwise from the top
/// right.
enum class TileLighting {
    NoLight = 0,
    Twilight = 1,
    Light = 2,
    TopRightTwilight = 64,
    TopRightLight = 128,
    BottomRightTwilight = 4096,
    BottomRightLight = 8192,
    BottomLeftTwilight = 262144,
    BottomLeftLight = 524288,
    TopLeftTwilight = 16777216,
    TopLeftLight = 33554432,
};
constexpr void IsSetOfFlags(TileLighting) {}

/// Pictures of the darkness for the corners at which four cells meet. FogOnGrid chooses them.
class ShadowTileSet : public Asset {
public:
    enum class TileRotation { None = 0, CW90 = 1, CW180 = 2, CW270 = 4, All = 7 };
    BOOST_DESCRIBE_NESTED_ENUM(TileRotation, None, CW90, CW180, CW270, All)
    friend constexpr void IsSetOfFlags(TileRotation) {}
    enum class TextureRotation { None, CW90, CW180, CW270 };

    /// A picture, and the light in each of its quarters.
    struct TileDef {
        int textureIndex = 0;
        CellLighting topRight = CellLighting::NoLight;
        CellLighting bottomRight = CellLighting::NoLight;
        CellLighting bottomLeft = CellLighting::NoLight;
        CellLighting topLeft = CellLighting::NoLight;
        TileRotation rotation = TileRotation::None;               // in which it may be used, too
        TextureRotation textureRotation = TextureRotation::None;  // in which it is used

        BOOST_DESCRIBE_CLASS(TileDef, (),
                             (textureIndex, topRight, bottomRight, bottomLeft, topLeft, rotation), (), ())
    };

    static constexpr int TopRightShift = 6, BottomRightShift = 12, BottomLeftShift = 18, TopLeftShift = 24;
    static constexpr int GenericMask = 63;

    /// Twilight together with light is light.
    static TileLighting ToTileLighting(CellLighting lighting, int cornerShift);
    /// The bits of one quarter.
    static int GetCornerLighting(TileLighting lighting, int cornerShift);
    static TileLighting ToCornerLighting(int value, int cornerShift);
    // Clockwise.
    static TileLighting Rotate90(TileLighting light);
    static TileLighting Rotate180(TileLighting light) { return Rotate90(Rotate90(light)); }
    static TileLighting Rotate270(TileLighting light) { return Rotate90(Rotate180(light)); }

    /// All tiles that are lit like this. Any of them will do.
    const std::vector<TileDef>& Find(TileLighting lighting) const;

    std::vector<Ref<Sprite>> textureArray;
    std::vector<TileDef> tiles;
    int fallbackTextureIndex = 0;  // where no tile fits

protected:
    void OnLoaded() override;

private:
    void AddTile(TileDef tile, TileLighting lighting, TextureRotation rotation);

    std::map<TileLighting, std::vector<TileDef>> tileLibrary;

    BOOST_DESCRIBE_CLASS(ShadowTileSet, (Asset), (textureArray, tiles, fallbackTextureIndex), (), ())
};

}  // namespace quib
