#include cover
#fragment
#include view
#include focus
in vec2 place;
out vec4 shown;
layout(binding = 0) uniform sampler2D scene;

// What is sharp counts for nothing, so that it leaves no halo on what lies behind it.
void main() {
    shown = all(greaterThan(softnessAround(place), vec4(0.0))) ? vec4(textureLod(scene, place, 0.0).rgb, 1.0) : vec4(0.0);
}
