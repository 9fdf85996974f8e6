#include cover
#fragment
in vec2 place;
out vec4 shown;
layout(binding = 0) uniform sampler2D source;

void main() { shown = textureLod(source, place, 0.0); }
