#include cover
#fragment
#include view
in vec2 place;
out vec4 shown;
layout(binding = 0) uniform sampler2D depth;
uniform vec2 reach;
uniform vec4 color;

void main() {
    float away = eye.w / max(textureLod(depth, place, 0.0).r, 1e-7);
    shown = vec4(color.rgb, clamp((away - reach.x) / max(reach.y - reach.x, 0.001), 0.0, 1.0));
}
