uniform vec4 bounds;  // of the picture within its texture: left, top, right, bottom
uniform vec4 reach;   // how far the outline goes, as a distance in the texture

// Shadows are no part of the shape.
float ShapeAt(sampler2D picture, vec2 place) {
    vec2 inside = step(bounds.xy, place) * step(place, bounds.zw);
    return smoothstep(0.35, 0.9, texture(picture, place).a) * inside.x * inside.y;
}

vec4 Shade(sampler2D picture, vec2 uv, vec4 tint) {
    float shape = ShapeAt(picture, uv), inside = shape;
    for (int i = 0; i < 24; ++i) {
        float angle = float(i) * 0.2618;
        vec2 way = reach.xy * vec2(cos(angle), sin(angle));
        float near = ShapeAt(picture, uv + way * 0.5);
        shape = max(shape, max(ShapeAt(picture, uv + way), near));
        inside = min(inside, near);
    }
    return tint * shape * (1.0 - inside);  // nothing shines through who is transparent
}
