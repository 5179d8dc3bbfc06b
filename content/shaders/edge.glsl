uniform float width;  // in pixels

// Shadows are no part of the shape.
float ShapeAt(sampler2D picture, vec2 place) {
    return smoothstep(0.35, 0.9, texture(picture, place).a);
}

vec4 Shade(sampler2D picture, vec2 uv, vec4 tint) {
    vec2 right = dFdx(uv) * width, up = dFdy(uv) * width;
    float inside = 1.0;
    for (int i = 0; i < 16; ++i) {
        float angle = float(i) * 0.3927;
        inside = min(inside, ShapeAt(picture, uv + right * cos(angle) + up * sin(angle)));
    }
    return tint * ShapeAt(picture, uv) * (1.0 - inside);
}
