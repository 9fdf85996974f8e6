layout(binding = 0) uniform sampler2DShadow nearShadow;
layout(binding = 1) uniform sampler2DShadow farShadow;
layout(binding = 2) uniform sampler2D lampMap;

float farLight(vec3 position, vec3 normal) {
    vec4 place = toFarShadow * vec4(position + normal * 0.30, 1.0);
    vec2 edge = abs(place.xy - 0.5);
    return max(edge.x, edge.y) > 0.498 ? 1.0 : texture(farShadow, place.xyz);
}

// 1 in the sun, 0 in the shade.
float sunlight(vec3 position, vec3 normal) {
    if (right.w == 0.0) return 1.0;
    vec4 place = toNearShadow * vec4(position + normal * 0.05, 1.0);
    vec2 edge = abs(place.xy - 0.5);
    float lit;
    if (max(edge.x, edge.y) < 0.495) {
        const float r = 0.7 / 2048.0;
        lit = 0.25 * (texture(nearShadow, place.xyz + vec3(-r, -0.4 * r, 0)) + texture(nearShadow, place.xyz + vec3(0.4 * r, -r, 0))
            + texture(nearShadow, place.xyz + vec3(r, 0.4 * r, 0)) + texture(nearShadow, place.xyz + vec3(-0.4 * r, r, 0)));
    }
    else lit = farLight(position, normal);
    return mix(1.0, lit, sunLight.w);
}

vec3 lampsAt(vec3 position, vec3 normal) {
    if (lampArea.w == 0.0) return vec3(0.0);
    vec4 lamp = texture(lampMap, (position.xz - lampArea.xy) * lampArea.z);
    float height = position.y - lamp.a;
    // Where many lamps meet it doesn't get brighter without end.
    lamp.rgb /= 1.0 + 0.22 * max(0.0, lamp.r - 1.0);
    return lamp.rgb * (clamp(1.0 - height / 9.0, 0.0, 1.0) * clamp(0.75 + 0.6 * normal.y, 0.15, 1.0));
}

vec3 lightOn(vec3 position, vec3 normal, float occlusion, float lit) {
    vec3 direct = sunLight.rgb * (max(0.0, dot(normal, sun.xyz)) * lit * (0.55 + 0.45 * occlusion));
    vec3 around = mix(groundAmbient.rgb, skyAmbient.rgb, 0.5 + 0.5 * normal.y) + groundAmbient.rgb * (0.35 * (1.0 - abs(normal.y)) * sun.w);
    return direct + occlusion * (around + lampsAt(position, normal));
}
