#pragma blend lessCovered

uniform float rim;      // in pixels
uniform float filling;  // how opaque it is within

float ShapeAt(sampler2D picture, vec2 place) {
    return smoothstep(0.35, 0.9, texture(picture, place).a);
}

vec4 Shade(sampler2D picture, vec2 uv, vec4 tint) {
    vec2 right = dFdx(uv) * rim, up = dFdy(uv) * rim;
    float shape = ShapeAt(picture, uv), inside = 1.0;
    for (int i = 0; i < 8; ++i) {
        float angle = float(i) * 0.7854;
        inside = min(inside, ShapeAt(picture, uv + right * cos(angle) + up * sin(angle)));
    }
    if (shape < 0.01) discard;
    return vec4(1.0 - tint.a * shape * mix(1.0, filling, inside));
}
