#pragma blend nonCovering

vec4 Shade(sampler2D picture, vec2 uv, vec4 tint) {
    return texture(picture, uv) * tint;
}
