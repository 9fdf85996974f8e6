#include cover
#fragment
#include view
in vec2 place;
out vec4 shown;
layout(binding = 0) uniform sampler2D scene;
layout(binding = 1) uniform sampler2D occlusion;
layout(binding = 2) uniform sampler2D bloom;
#ifdef SOFT
#include focus
layout(binding = 3) uniform sampler2D soft;
#endif

float bright(vec3 c) { return dot(c, vec3(0.299, 0.587, 0.114)); }

// Smooths steps along edges: finds the edge's direction from the corners around and blends along it.
vec3 smoothEdges(ivec2 pixel) {
    vec3 middle = texelFetch(scene, pixel, 0).rgb;
#ifdef BLOCKY
    return middle;
#endif
    float m = bright(middle);
    float nw = bright(texelFetchOffset(scene, pixel, 0, ivec2(-1, 1)).rgb);
    float ne = bright(texelFetchOffset(scene, pixel, 0, ivec2(1, 1)).rgb);
    float sw = bright(texelFetchOffset(scene, pixel, 0, ivec2(-1, -1)).rgb);
    float se = bright(texelFetchOffset(scene, pixel, 0, ivec2(1, -1)).rgb);
    float least = min(m, min(min(nw, ne), min(sw, se)));
    float most = max(m, max(max(nw, ne), max(sw, se)));
    if (most - least < max(0.04, most * 0.125)) return middle;
    vec2 along = vec2((nw + ne) - (sw + se), (nw + sw) - (ne + se));
    float small = max((nw + ne + sw + se) * 0.03125, 0.0078125);
    along = clamp(along / (min(abs(along.x), abs(along.y)) + small), -4.0, 4.0) * picture.zw;
    vec3 blended = 0.5 * (textureLod(scene, place - along * 0.3, 0.0).rgb + textureLod(scene, place + along * 0.3, 0.0).rgb);
    float b = bright(blended);
    return b < least || b > most ? 0.5 * (middle + blended) : blended;
}

// Grass was drawn over what the occlusion knows, and says so by the least alpha there is.
vec3 sharp() {
    ivec2 pixel = ivec2(place * picture.xy);
    bool isGrass = abs(texelFetch(scene, pixel, 0).a * 255.0 - 1.0) < 0.5;
    return smoothEdges(pixel) * (isGrass ? 1.0 : textureLod(occlusion, place, 0.0).r);
}

vec3 focused() {
#ifdef SOFT
    vec4 blurred = textureLod(soft, place, 0.0);
    // Four looks around the pixel keep sharp outlines free of steps.
    float share = blurred.a > 0.04 ? dot(softnessAround(place), vec4(0.25)) : 0.0;
    vec3 far = blurred.rgb / max(blurred.a, 0.04);
    if (share > 0.999) return far;
    return mix(sharp(), far, share);
#else
    return sharp();
#endif
}

void main() {
#if defined(PLAIN) && defined(BLOCKY)
    vec3 color = texelFetch(scene, ivec2(place * picture.xy), 0).rgb;
#elif defined(PLAIN)
    vec3 color = textureLod(scene, place, 0.0).rgb;
#else
    vec3 color = focused();
    color += textureLod(bloom, place, 0.0).rgb * cloudShade.w * (1.0 - 0.5 * color);
#endif
    float b = bright(color);
    color = mix(vec3(b), color, wind.w);
    color *= mix(shadowTint.rgb, highlightTint.rgb, smoothstep(0.15, 0.75, b));
    vec2 off = place - 0.5;
    color *= 1.0 - shadowTint.w * dot(off, off);
    float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715)))) - 0.5;
    shown = vec4(color + grain / 255.0, 1.0);
}
