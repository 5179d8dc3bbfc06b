// As if milk were poured into it, so that it needs not be see-through to look like a ghost.
vec4 Shade(sampler2D picture, vec2 uv, vec4 tint) {
    vec4 own = texture(picture, uv);
    return vec4(mix(own.rgb, vec3(own.a), 0.45), own.a) * tint;
}
