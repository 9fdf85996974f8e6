#include cover
#fragment
#include view
out vec4 shown;
layout(binding = 0) uniform sampler2D depth;

const float reach = 0.9;
const vec2 spots[4] = vec2[4](vec2(0.3000, 0.0000), vec2(0.3536, 0.3536), vec2(0.0000, 0.7200), vec2(-0.6647, 0.6647));

// Reads exact pixels: between two of them the depth would belong to neither.
vec3 pointAt(ivec2 pixel) {
    float z = eye.w / max(texelFetch(depth, pixel, 0).r, 1e-7);
    vec2 corner = (vec2(pixel) + 0.5) * picture.zw * 2.0 - 1.0;
    return vec3(corner.x * length(right.xyz), corner.y * length(up.xyz), 1.0) * z;
}

// How far the point at a pixel rises over the ground here, less with its distance.
float above(ivec2 pixel, vec3 middle, vec3 normal, float fall) {
    vec3 way = pointAt(clamp(pixel, ivec2(0), ivec2(picture.xy) - 1)) - middle;
    float away = dot(way, way);
    return dot(way, normal) * inversesqrt(away + 1e-6) * max(0.0, 1.0 - away * fall);
}

void main() {
    ivec2 pixel = ivec2(gl_FragCoord.xy) * 2;
    vec3 middle = pointAt(pixel);
    if (middle.z > 90.0) { shown = vec4(1.0); return; }
    // Pixels are worked out in blocks of 2 x 2. Where an edge runs through a block, the neighbours outside it tell the slope, or
    // broken lines would stand along door frames.
    ivec2 inward = 1 - 2 * (ivec2(gl_FragCoord.xy) & 1);
    vec3 x0 = dFdx(middle), y0 = dFdy(middle);
    vec3 x1 = (middle - pointAt(pixel - ivec2(2 * inward.x, 0))) * float(inward.x);
    vec3 y1 = (middle - pointAt(pixel - ivec2(0, 2 * inward.y))) * float(inward.y);
    vec3 normal = normalize(cross(abs(y1.z) < abs(y0.z) ? y1 : y0, abs(x1.z) < abs(x0.z) ? x1 : x0));
    float facing = dot(normal, middle) / middle.z;
    if (facing > 0.0) normal = -normal;
    // A pattern of 4 x 4 turns, which the blur of that size removes without a trace.
    ivec2 cell = ivec2(gl_FragCoord.xy) & 3;
    float turn = 0.19635 * float((cell.x * 5 + cell.y * 4 + (cell.y >> 1) * 2 + (cell.x >> 1) * 8) & 15);
    vec2 wanted = reach / middle.z / vec2(length(right.xyz), length(up.xyz)) * 0.5;
    vec2 size = min(wanted, vec2(0.12)) * picture.xy;
    // Close by, only the nearest of it is looked at, and must not count for all: corners of rooms would turn black.
    float share = min(1.0, 0.12 / wanted.x), fall = 1.0 / (reach * reach * share * share);
    vec2 x = vec2(cos(turn), sin(turn)) * size, y = vec2(-sin(turn), cos(turn)) * size;
    float hidden = 0.0;
    for (int i = 0; i < 4; i++) {
        // Each spot and the one opposite: where the normal is wrong, at edges, what one has too much the other lacks.
        ivec2 off = ivec2(round(x * spots[i].x + y * spots[i].y));
        hidden += max(0.0, above(pixel + off, middle, normal, fall) + above(pixel - off, middle, normal, fall) - 0.1);
    }
    // Where one thing ends before another, the normal seems to look aside.
    float amount = clamp(1.0 - hidden * (0.04 + 0.18 * share) * smoothstep(0.01, 0.06, abs(facing)), 0.35, 1.0);
    shown = vec4(mix(amount, 1.0, smoothstep(60.0, 90.0, middle.z)));
}
