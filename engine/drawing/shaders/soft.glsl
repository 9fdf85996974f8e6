#include cover
#fragment
#include view
#include focus
in vec2 place;
out vec4 shown;
layout(binding = 0) uniform sampler2D scene;
layout(binding = 1) uniform sampler2D occlusion;

// Each colour counts as much as it is out of focus, so that sharp things leave no halo on what lies behind them.
void main() {
    vec2 off = 0.5 * picture.zw;
    float share = min(min(softness(place - off), softness(place + off)),
        min(softness(place + vec2(off.x, -off.y)), softness(place + vec2(-off.x, off.y))));
    float weight = share > 0.0 ? 1.0 : 0.0;
    shown = vec4(textureLod(scene, place, 0.0).rgb * textureLod(occlusion, place, 0.0).r, 1.0) * weight;
}
