#pragma blend whereCovered

vec4 Shade(sampler2D picture, vec2 uv, vec4 tint) {
    if (smoothstep(0.35, 0.9, texture(picture, uv).a) < 0.01) discard;
    return tint;
}
