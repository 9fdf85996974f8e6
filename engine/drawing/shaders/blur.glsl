#include cover
#fragment
in vec2 place;
out vec4 shown;
layout(binding = 0) uniform sampler2D source;
uniform vec2 pixel;

void main() {
#if defined(SQUARE)
    // Four smooth reads between pixels cover 4 x 4 of them, the size of the pattern to remove.
    shown = 0.25 * (textureLod(source, place + vec2(-0.5, -0.5) * pixel, 0.0) + textureLod(source, place + vec2(1.5, -0.5) * pixel, 0.0)
        + textureLod(source, place + vec2(-0.5, 1.5) * pixel, 0.0) + textureLod(source, place + vec2(1.5, 1.5) * pixel, 0.0));
#elif defined(GLOWING)
    vec4 sum = vec4(0.0);
    for (int y = -1; y <= 1; y += 2)
        for (int x = -1; x <= 1; x += 2) {
            vec4 c = textureLod(source, place + vec2(x, y) * pixel, 0.0);
            sum += vec4(c.rgb * c.a, c.a);
        }
    shown = sum * 0.25;
#else
    // Nine pixels in five smooth reads.
    shown = textureLod(source, place, 0.0) * 0.227
        + (textureLod(source, place + 1.385 * pixel, 0.0) + textureLod(source, place - 1.385 * pixel, 0.0)) * 0.3162
        + (textureLod(source, place + 3.231 * pixel, 0.0) + textureLod(source, place - 3.231 * pixel, 0.0)) * 0.0703;
#endif
}
