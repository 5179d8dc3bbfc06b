// The picture says how much of each layer there is: its red, green and blue are the first three, and what is
// left of its opacity is the fourth.
uniform vec4 control;  // where it lies in its texture
uniform float isFirst;
uniform sampler2D layer0, layer1, layer2, layer3;
uniform vec4 layer0Place, layer1Place, layer2Place, layer3Place;
uniform vec4 layer0Tiling, layer1Tiling, layer2Tiling, layer3Tiling;

vec3 ColorOf(sampler2D layer, vec4 place, vec4 tiling, vec2 at) {
    if (place.z == 0.0) return vec3(0.0);
    return texture(layer, place.xy + fract(at * tiling.xy + tiling.zw) * place.zw).rgb;
}

vec4 Shade(sampler2D picture, vec2 uv, vec4 tint) {
    vec4 share = texture(picture, uv);
    share.a = max(0.0, share.a - share.r - share.g - share.b);
    vec2 at = (uv - control.xy) / control.zw;
    vec3 sum = share.r * ColorOf(layer0, layer0Place, layer0Tiling, at) +
               share.g * ColorOf(layer1, layer1Place, layer1Tiling, at) +
               share.b * ColorOf(layer2, layer2Place, layer2Tiling, at) +
               share.a * ColorOf(layer3, layer3Place, layer3Tiling, at);
    return vec4(sum, isFirst) * tint;
}
