/*
 * Lays out its text at every draw and draws it with the object's transform.
 */
#include "engine/text/TextRenderer.h"

#include <glm/mat4x4.hpp>

#include "engine/data/Describe.h"
#include "engine/drawing/DrawList.h"
#include "engine/objects/Object.h"

namespace engine {

REGISTER_COMPONENT(TextRenderer)

void TextRenderer::Draw(DrawList& list) {
    layout.LayOut(text, style, size);
    glm::mat4 toWorld = Owner().transform.ToWorldMatrix();
    // From the box's centre to its lower left corner, the layout's origin: (-2, -0.5) for 4 by 1.
    toWorld[3] = toWorld * glm::vec4(-size / 2.0f, 0, 1);
    layout.Draw(list, toWorld, Color(), maxCharacters, {.material = CurrentMaterial()});
}

}  // namespace engine
