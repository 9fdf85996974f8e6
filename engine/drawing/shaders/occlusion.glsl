#include view
out vec2 place;

void main() {
    vec2 corner = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2);
    place = corner;
    gl_Position = vec4(corner * 2.0 - 1.0, 0.0, 1.0);
}
#fragment
#include view
in vec2 place;
out vec4 shown;
layout(binding = 0) uniform sampler2D depth;

const float reach = 0.9;

vec3 pointAt(vec2 at) {
    float z = eye.w / max(textureLod(depth, at, 0.0).r, 1e-7);
    vec2 corner = at * 2.0 - 1.0;
    return vec3(corner.x * length(right.xyz), corner.y * length(up.xyz), 1.0) * z;
}

void main() {
    vec3 middle = pointAt(place);
    if (middle.z > 90.0) { shown = vec4(1.0); return; }
    vec3 normal = normalize(cross(dFdy(middle), dFdx(middle)));
    if (normal.z > 0.0) normal = -normal;
    float turn = 6.2832 * fract(52.9829189 * fract(dot(floor(gl_FragCoord.xy), vec2(0.06711056, 0.00583715))));
    vec2 size = reach / middle.z / vec2(length(right.xyz), length(up.xyz)) * 0.5;
    size = min(size, vec2(0.12));
    float hidden = 0.0;
    for (int i = 0; i < 8; i++) {
        float angle = turn + float(i) * 2.39996;
        vec3 way = pointAt(place + vec2(cos(angle), sin(angle)) * size * sqrt((float(i) + 0.6) / 8.0)) - middle;
        float away = dot(way, way);
        float above = dot(way, normal) * inversesqrt(away + 1e-6) - 0.12;
        hidden += max(0.0, above) * max(0.0, 1.0 - away / (reach * reach));
    }
    float amount = clamp(1.0 - hidden * 0.22, 0.35, 1.0);
    shown = vec4(mix(amount, 1.0, smoothstep(60.0, 90.0, middle.z)));
}
