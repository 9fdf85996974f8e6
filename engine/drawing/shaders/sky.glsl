#include view
out vec3 direction;

void main() {
    vec2 corner = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2) * 2.0 - 1.0;
    direction = forward.xyz + right.xyz * corner.x + up.xyz * corner.y;
    gl_Position = vec4(corner, 0.0, 1.0);
}
#fragment
#include view
in vec3 direction;
out vec4 shown;
layout(binding = 3) uniform sampler2D clouds;

float starAt(vec3 d) {
    vec3 cell = floor(d * 190.0);
    float chance = fract(sin(dot(cell, vec3(12.9898, 78.233, 37.719))) * 43758.5453);
    if (chance < 0.9925) return 0.0;
    float off = length(fract(d * 190.0) - 0.5);
    return (1.0 - smoothstep(0.05, 0.32, off)) * (0.4 + 90.0 * (chance - 0.9925));
}

void main() {
    vec3 d = normalize(direction);
    vec3 color = skyAt(d);
    float bright = 0.0;
    float s = dot(d, sun.xyz);
    if (zenith.w > 0.0 && d.y > 0.02) color += vec3(0.75, 0.85, 1.0) * (starAt(d) * zenith.w * min(1.0, d.y * 5.0));

    // The disc is larger than the real one, as in a poster.
    float disc = smoothstep(0.9994, 0.99955, s);
    color = mix(color, zenith.w > 0.5 ? vec3(0.8, 0.9, 1.1) : vec3(6.0, 5.6, 4.6), disc);
    bright = disc * (zenith.w > 0.5 ? 0.25 : 0.8);

    if (d.y > 0.0) {
        vec2 place = vec2(atan(d.x, d.z) * 0.15915494 + wind.z * 0.00012, asin(min(d.y, 1.0)) * 1.1459156);
        vec4 cloud = place.y < 1.0 ? textureLod(clouds, place, 0.0) : vec4(0.0);
        if (cloud.a > 0.004) {
            vec2 bulge = cloud.rg * 2.0 - 1.0;
            vec3 side = normalize(vec3(d.z, 0.0, -d.x));
            vec3 n = normalize(side * bulge.x + vec3(0.0, bulge.y, 0.0) - d * sqrt(max(0.05, 1.0 - dot(bulge, bulge))));
            float lit = clamp(0.45 + 0.65 * dot(n, normalize(sun.xyz + vec3(0.0, 0.3, 0.0))), 0.0, 1.0) * (0.45 + 0.55 * cloud.b);
            vec3 body = mix(cloudShade.rgb, cloudLit.rgb, lit);
            body += glow.rgb * (0.5 * pow(max(s, 0.0), 24.0) * (1.0 - cloud.a * 0.6));
            // Clouds near the horizon are far away.
            color = mix(color, mix(skyAt(d), body, smoothstep(0.0, 0.16, d.y) * 0.9 + 0.08), cloud.a);
            bright *= 1.0 - cloud.a;
        }
    }
    shown = vec4(tone(color), bright);
}
