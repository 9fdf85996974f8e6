#include model
out vec3 position;
out vec3 normal;
out vec4 color;
out vec3 kind;

void main() {
    position = worldPosition();
    normal = worldNormal;
    color = vec4(vertexColor.rgb * vertexColor.rgb, vertexColor.a);
    kind = vertexSurface.xwy;
    gl_Position = toScreen * vec4(position, 1.0);
}
#fragment
#include view
#include light
in vec3 position;
in vec3 normal;
in vec4 color;
in vec3 kind;
out vec4 shown;
layout(binding = 3) uniform sampler2D noise;

void main() {
    vec3 toPoint = position - eye.xyz;
    float distance = length(toPoint);
    vec3 n = normalize(normal);
    vec3 albedo = color.rgb;
    vec4 wide = texture(noise, position.xz * 0.011);
    float soil = 1.0 - kind.z;
    albedo *= 1.0 + (0.05 + 0.19 * soil) * (wide.r - 0.5);
    if (distance < 70.0) {
        float near = smoothstep(70.0, 12.0, distance);
        vec4 fine = texture(noise, position.xz * 0.13);
        vec4 grit = texture(noise, position.zx * 0.61);
        albedo *= 1.0 + near * ((0.04 + 0.18 * soil) * (fine.g - 0.5) + 0.16 * (grit.r - 0.5));
        // Pebbles: bright above, dark at the side away from the sun.
        float pebble = smoothstep(0.70, 0.78, grit.b) * near * soil * (0.25 + kind.x);
        albedo = mix(albedo, albedo * 0.72 + vec3(0.035), pebble);
        n.xz += ((fine.ra - 0.5) * 0.22 + (grit.ga - 0.5) * (0.35 * (0.4 + kind.x))) * (near * (0.15 + 0.85 * soil));
        // Pairs of wheel tracks that wander over driven ground.
        if (kind.y > 0.02) {
            float across = position.x * 0.55 + position.z * 0.83 + (wide.g - 0.5) * 16.0;
            float lane = abs(fract(across / 5.2) - 0.5) * 5.2;
            float track = smoothstep(0.24, 0.12, abs(lane - 0.78)) * smoothstep(0.45, 0.6, wide.b + 0.25 * fine.r);
            float tread = 0.75 + 0.25 * sin((position.z * 0.55 - position.x * 0.83) * 38.0);
            albedo *= 1.0 - track * near * kind.y * 0.30 * tread;
        }
        n = normalize(n);
    }
    float lit = sunlight(position, normalize(normal));
    shown = vec4(tone(throughAir(albedo * lightOn(position, n, color.a, lit), toPoint, position.y)), 0.0);
}
