#include cover
#fragment
#include view
out vec4 shown;
layout(binding = 0) uniform sampler2D depth;

const float reach = 0.9;
const vec2 spots[8] = vec2[8](vec2(0.2739, 0.0000), vec2(-0.3298, 0.3021), vec2(0.0498, -0.5679), vec2(0.4082, 0.5324),
    vec2(-0.7467, -0.1321), vec2(0.7059, -0.4491), vec2(-0.2358, 0.8772), vec2(-0.4493, -0.8650));

// Reads exact pixels: between two of them the depth would belong to neither.
vec3 pointAt(ivec2 pixel) {
    float z = eye.w / max(texelFetch(depth, pixel, 0).r, 1e-7);
    vec2 corner = (vec2(pixel) + 0.5) * picture.zw * 2.0 - 1.0;
    return vec3(corner.x * length(right.xyz), corner.y * length(up.xyz), 1.0) * z;
}

void main() {
    ivec2 pixel = ivec2(gl_FragCoord.xy) * 2;
    ivec2 last = ivec2(picture.xy) - 1;
    vec3 middle = pointAt(pixel);
    if (middle.z > 90.0) { shown = vec4(1.0); return; }
    vec3 normal = normalize(cross(dFdy(middle), dFdx(middle)));
    if (normal.z > 0.0) normal = -normal;
    // A pattern of 4 × 4 turns, which the blur of that size removes without a trace.
    ivec2 cell = ivec2(gl_FragCoord.xy) & 3;
    float turn = 0.3927 * float((cell.x * 5 + cell.y * 4 + (cell.y >> 1) * 2 + (cell.x >> 1) * 8) & 15);
    vec2 size = min(reach / middle.z / vec2(length(right.xyz), length(up.xyz)) * 0.5, vec2(0.12)) * picture.xy;
    vec2 x = vec2(cos(turn), sin(turn)) * size, y = vec2(-sin(turn), cos(turn)) * size;
    float hidden = 0.0;
    for (int i = 0; i < 8; i++) {
        ivec2 at = pixel + ivec2(x * spots[i].x + y * spots[i].y);
        vec3 way = pointAt(clamp(at, ivec2(0), last)) - middle;
        float away = dot(way, way);
        float above = dot(way, normal) * inversesqrt(away + 1e-6) - 0.12;
        hidden += max(0.0, above) * max(0.0, 1.0 - away / (reach * reach));
    }
    float amount = clamp(1.0 - hidden * 0.22, 0.35, 1.0);
    shown = vec4(mix(amount, 1.0, smoothstep(60.0, 90.0, middle.z)));
}
