// Both maps are layers of one picture, so that a surface reads only the one it needs: software renderers take both ways of
// a branch.
layout(binding = 0) uniform sampler2DArrayShadow shadows;

// 1 in the sun, 0 in the shade.
float sunlight(vec3 position, vec3 normal) {
    // A surface would shade itself in stripes unless it steps out by a texel or so, whatever the maps' size, and out of the coarser
    // shape that throws its shadow.
    float coarseness = 2048.0 * up.w;
    vec3 near = (toNearShadow * vec4(position + normal * (0.04 + 0.03 * coarseness), 1.0)).xyz;
    vec3 far = (toFarShadow * vec4(position + normal * (0.30 * coarseness), 1.0)).xyz;
    bool isNear = max(abs(near.x - 0.5), abs(near.y - 0.5)) < 0.495;
    vec4 place = isNear ? vec4(near.xy, 0.0, near.z) : vec4(far.xy, right.w, far.z);
    // One look blends four texels. A second would soften the edge a little more, for a twentieth of the whole picture's time.
    // What lies deeper than a map reaches, as a valley does in the morning for who stands on a hill, is lit unless something is drawn above it.
    float lit = texture(shadows, vec4(place.xyz, max(place.w, 0.0)));
    // Beyond both maps everything is in the sun.
    bool isOutside = !isNear && max(abs(far.x - 0.5), abs(far.y - 0.5)) > 0.497;
    return isOutside ? 1.0 : mix(1.0, lit, sunLight.w);
}

#ifdef LAMPS
layout(binding = 2) uniform sampler2D lampMap;

vec3 lampsAt(vec3 position, vec3 normal) {
    vec4 lamp = texture(lampMap, (position.xz - lampArea.xy) * lampArea.z);
    float height = position.y - lamp.a;
    // Where many lamps meet it doesn't get brighter without end.
    lamp.rgb /= 1.0 + 0.22 * max(0.0, lamp.r - 1.0);
    return lamp.rgb * (clamp(1.0 - height / 9.0, 0.0, 1.0) * clamp(0.75 + 0.6 * normal.y, 0.15, 1.0));
}
#else
vec3 lampsAt(vec3 position, vec3 normal) { return vec3(0.0); }
#endif

vec3 lightOn(vec3 position, vec3 normal, float occlusion, float lit) {
    vec3 direct = sunLight.rgb * (max(0.0, dot(normal, sun.xyz)) * lit * (0.55 + 0.45 * occlusion));
#ifdef PROBES
    vec3 around = probeLight;
#else
    vec3 around = mix(groundAmbient.rgb, skyAmbient.rgb, 0.5 + 0.5 * normal.y) + groundAmbient.rgb * (0.35 * (1.0 - abs(normal.y)) * sun.w);
#endif
    // Under a high sun, what shades a wall is bright itself.
    return direct + mix(occlusion, 1.0, 0.35 * sun.w) * around + occlusion * lampsAt(position, normal);
}
