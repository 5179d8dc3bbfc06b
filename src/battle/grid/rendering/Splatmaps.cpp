/*
 * Draws a ground as one quad for each splatmap, all in the same place. Each map has a material for
 * its own four layers, which is made at the first draw and then kept; only its `control` vector is
 * set again each time.
 */
#include "battle/grid/rendering/Splatmaps.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/drawing/DrawList.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_ASSET(SplatmapsData)
REGISTER_COMPONENT(Splatmaps)

bool Splatmaps::IsValid() const {
    return data && !data->splatmaps.empty() && !data->layers.empty() &&
           std::ranges::all_of(data->splatmaps, [](const Ref<Sprite>& map) { return bool(map); }) &&
           std::ranges::all_of(data->layers, [](const auto& layer) { return bool(layer.texture); });
}

std::unique_ptr<Material> Splatmaps::MakeMaterial(size_t map) const {
    auto made = std::make_unique<Material>();
    made->shader = "splatmap";
    made->SetFloat("isFirst", map == 0);
    // With six layers, map 1 takes layers 4 and 5 as "layer0" and "layer1", and its other two stay
    // unset.
    for (size_t i = 0; i < 4 && 4 * map + i < data->layers.size(); ++i) {
        const auto& layer = data->layers[4 * map + i];
        const std::string name = "layer" + std::to_string(i);
        made->SetPicture(name, layer.texture);
        made->SetVector(name + "Tiling", layer.scaleOffset);
    }
    return made;
}

/// All maps are drawn in the same place; the later ones are added to the first.
void Splatmaps::Draw(DrawList& list) {
    if (!IsValid()) return;
    for (size_t map = 0; map < data->splatmaps.size(); ++map) {
        // The maps are visited in order, so a missing material is always the next one to append.
        if (map == materials.size()) materials.push_back(MakeMaterial(map));
        const Sprite& control = *data->splatmaps[map];
        // The map is stretched to the size of the ground: if it is 10 wide and the ground 20, it
        // needs twice the pixels per unit.
        const SpriteImage* image = control.Image(list.PixelsPerUnit() * data->size.x / control.Size().x);
        if (!image) return;
        const glm::vec2 from = image->uv.min, to = image->uv.Max();
        // The image is chosen by zoom, so its area within the texture can change between draws.
        materials[map]->SetVector("control", {from, image->uv.size});
        auto corner = [&](glm::vec2 side, glm::vec2 uv) {
            const glm::vec2 place = (side - 0.5f) * data->size;
            return DrawVertex{Owner().transform.ToWorld({place, 0}), uv, Color().Premultiplied()};
        };
        if (map > 0) list.AdvanceSequence();
        list.AddQuad({image->texture, materials[map].get()},
                     {corner({0, 0}, from), corner({1, 0}, {to.x, from.y}), corner({1, 1}, to),
                      corner({0, 1}, {from.x, to.y})});
    }
}

}  // namespace quib
