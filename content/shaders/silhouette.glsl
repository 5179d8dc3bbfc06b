#pragma blend whereCovered

vec4 Shade(sampler2D picture, vec2 uv, vec4 tint) {
    float shape = smoothstep(0.35, 0.9, texture(picture, uv).a);
    if (shape < 0.01) discard;
    return vec4(tint.rgb, shape);
}
