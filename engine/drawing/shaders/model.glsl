#include view
layout(location = 0) in vec3 vertexPosition;
layout(location = 1) in vec4 vertexNormal;
layout(location = 2) in vec4 vertexColor;
layout(location = 3) in vec4 vertexSurface;
#ifdef BATCH
#include batch
#else
layout(location = 4) in vec4 toX;
layout(location = 5) in vec4 toY;
layout(location = 6) in vec4 toZ;
layout(location = 7) in vec4 paint;
layout(location = 8) in float instanceGlow;
layout(location = 9) in uint firstBone;
#endif

#ifdef SKIN
layout(location = 10) in uint bones;
layout(location = 11) in vec4 shares;
layout(std430, binding = 1) readonly buffer Bones { vec4 boneRows[]; };

void bend(inout vec3 position, inout vec3 normal) {
    vec4 x = vec4(0), y = vec4(0), z = vec4(0);
    for (int i = 0; i < 4; i++) {
        uint row = (firstBone + (bones >> (8 * i) & 255u)) * 3u;
        x += boneRows[row] * shares[i];
        y += boneRows[row + 1u] * shares[i];
        z += boneRows[row + 2u] * shares[i];
    }
    vec4 p = vec4(position, 1.0);
    position = vec3(dot(x, p), dot(y, p), dot(z, p));
    normal = vec3(dot(x.xyz, normal), dot(y.xyz, normal), dot(z.xyz, normal));
}
#endif

vec3 worldNormal;

// Much like a sine, for a third of its price.
float wave(float x) {
    float turn = fract(x * 0.15915494) - 0.5;
    return turn * (16.0 * abs(turn) - 8.0);
}

// What would stand in a vehicle lies below it.
void pressDown(inout vec3 plant) {
    for (int i = 0; i < int(gusts.w); i++) {
        vec4 place = pressing[2 * i], ground = pressing[2 * i + 1];
        vec2 away = plant.xz - place.xy;
        vec2 inside = abs(vec2(dot(away, place.zw), dot(away, vec2(place.w, -place.z)) * ground.w));
        float under = ground.x + dot(away, ground.yz);
        if (max(inside.x, inside.y) < 1.0 && plant.y > under && plant.y < under + 3.0) plant.y = under;
    }
}

vec3 worldPosition() {
    vec3 position = vertexPosition;
    vec3 normal = vertexNormal.xyz;
#ifdef BATCH
    readInstance();
#endif
#ifdef SKIN
    bend(position, normal);
#endif
    vec4 p = vec4(position, 1.0);
    vec3 world = vec3(dot(toX, p), dot(toY, p), dot(toZ, p));
    worldNormal = vec3(dot(toX.xyz, normal), dot(toY.xyz, normal), dot(toZ.xyz, normal));
#ifdef PROBES
    readProbe(normalize(worldNormal));
#endif
    float sway = vertexSurface.z;
    if (sway > 0.0) {
        float time = wind.z * gusts.x;
        vec2 place = world.xz * gusts.y;
        float gust = wave(time * 1.7 + dot(place, vec2(0.13, 0.09))) * 0.6 + wave(time * 3.9 + dot(place, vec2(0.9, 0.7))) * 0.4;
        world.xz += wind.xy * (sway * 0.07 * gusts.z * (0.7 + gust));
        if (vertexNormal.w > 0.0) pressDown(world);
    }
    return world;
}
