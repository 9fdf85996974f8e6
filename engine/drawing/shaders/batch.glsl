// What a batched copy has of its own lies in a buffer, at the slot that its visibility word names.
layout(location = 4) in uint visible;
// As texels: a software renderer reads them faster than a storage buffer.
layout(binding = 6) uniform samplerBuffer batchRows;
layout(binding = 7) uniform usamplerBuffer batchWords;
uniform int firstMatrix, firstColor;

vec4 toX, toY, toZ, paint;
const float instanceGlow = -1.0;
#ifdef FADE
flat out float fade;
#endif

int slot() { return int(visible & 0xFFFFFFu); }

void readInstance() {
    int row = firstMatrix + slot() * 3;
    toX = texelFetch(batchRows, row);
    toY = texelFetch(batchRows, row + 1);
    toZ = texelFetch(batchRows, row + 2);
    uint color = texelFetch(batchWords, firstColor + slot()).x;
    paint = firstColor == 0 || color == 0u ? vec4(0.0) : unpackUnorm4x8(~color);
#ifdef FADE
    fade = float(int(visible) >> 24) / 127.0;
#endif
}

#ifdef PROBES
uniform int firstHarmonic;
out vec3 probeLight;

void readProbe(vec3 n) {
    int row = firstHarmonic + slot() * 8;
    vec4 straight = vec4(n, 1.0), square = n.xyzz * n.yzzx;
    vec3 light = texelFetch(batchRows, row + 6).rgb * (n.x * n.x - n.y * n.y);
    for (int i = 0; i < 3; i++)
        light[i] += dot(texelFetch(batchRows, row + i), straight) + dot(texelFetch(batchRows, row + 3 + i), square);
    probeLight = max(light, 0.0);
}
#endif
