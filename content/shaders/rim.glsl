// Shadows are no part of the shape.
vec4 Shade(sampler2D picture, vec2 uv, vec4 tint) {
    return tint * smoothstep(0.35, 0.9, texture(picture, uv).a);
}
