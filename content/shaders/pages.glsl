// The page that shows now lies on the picture as that says: there its own colours are places on the page. Red
// goes to the right and green up, so that a screen may also be seen from the side.
uniform sampler2D _MainTex;
uniform vec4 _MainTexPlace;

vec4 Shade(sampler2D picture, vec2 uv, vec4 tint) {
    vec4 map = texture(picture, uv);
    if (map.a == 0.0 || _MainTexPlace.z == 0.0) return vec4(0.0);
    vec2 color = map.rg / map.a;
    vec2 at = vec2(color.r / (1.0 - color.g), 1.0 - 2.0 * color.g);
    return texture(_MainTex, _MainTexPlace.xy + clamp(at, 0.0, 1.0) * _MainTexPlace.zw) * map.a * tint;
}
