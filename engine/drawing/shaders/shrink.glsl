#include cover
#fragment
out vec4 shown;
layout(binding = 0) uniform sampler2D fine;
uniform int fineness;

// Mixes the fine pixels by how much they cover, so that no dark rim appears.
void main() {
    vec4 sum = vec4(0.0);
    for (int y = 0; y < fineness; y++)
        for (int x = 0; x < fineness; x++) {
            vec4 one = texelFetch(fine, ivec2(gl_FragCoord.xy) * fineness + ivec2(x, y), 0);
            if (one.a > 0.0)
                sum += vec4(one.rgb, 1.0);
        }
    shown = vec4(sum.rgb / max(sum.a, 1.0), sum.a / float(fineness * fineness));
}
