#include records

#kernel ResetCullingState
layout(local_size_x = 64) in;
layout(std430) buffer _DrawBuckets { Bucket buckets[]; };
layout(std430) buffer _IndirectArgs { uint arguments[]; };
layout(std430) buffer _CounterBuffer { uvec4 counter; };
uniform uint _BucketCount, _DrawCommandCount, _InitialVisibleCount;

void main() {
    uint i = flatIndex(64u);
    if (i < _BucketCount) buckets[i].instanceCount = 0u;
    if (i < _DrawCommandCount) arguments[i * 5u + 1u] = 0u;
    if (i == 0u) counter = uvec4(_InitialVisibleCount, 1, 1, 0);
}

#kernel CullChunks
#include volumes
layout(local_size_x = 64) in;
layout(std430) readonly buffer _Chunks { Chunk chunks[]; };
layout(std430) readonly buffer _CpuVisibleChunkIds { uint listed[]; };
layout(std430) writeonly buffer _VisibleChunks { uint visible[]; };
layout(std430) buffer _VisibleChunkCount { uint count; };
uniform uint _CpuVisibleChunkCount;

void main() {
    uint i = flatIndex(64u);
    if (i < _CpuVisibleChunkCount && !isHidden(volumeOf(chunks[listed[i]]))) visible[atomicAdd(count, 1u)] = listed[i];
}

#kernel CullChunksShadowFromList
#include casters
layout(local_size_x = 64) in;
layout(std430) readonly buffer _Chunks { Chunk chunks[]; };
layout(std430) readonly buffer _CpuVisibleChunkIds { uint listed[]; };
layout(std430) writeonly buffer _VisibleShadowChunks { uint visible[]; };
layout(std430) buffer _VisibleShadowChunkCount { uint count; };
uniform uint _CpuVisibleChunkCount;
uniform int _CascadeCount;

void main() {
    uint i = flatIndex(64u);
    if (i >= _CpuVisibleChunkCount) return;
    uint entry = listed[i];
    Volume volume = volumeOf(chunks[entry & 0xFFFFFFu]);
    for (int split = 0; split < _CascadeCount; split++)
        if (!lasts(split) && !isShadowSeen(volume, split)) entry &= ~(0x1000000u << split);
    if (entry >> 24 != 0u) visible[atomicAdd(count, 1u)] = entry;
}

#kernel CullInstances
#include choice
#include volumes
#include walk
layout(std430) readonly buffer _VisibleChunks { uint visibleChunks[]; };
layout(std430) buffer _DrawBuckets { Bucket buckets[]; };
layout(std430) writeonly buffer _VisibilityBuffer { uint visibility[]; };

// Bits of the levels that have a second bucket, for the instances that fade.
uint fadingLevels(Signature s) {
    uint all = (1u << levelCount(s)) - 1u, single = field(s.flags.z, 16, 8) & all;
    if (single != 0u && single != all) single &= ~(1u << findMSB(single));
    return all & ~single;
}

void put(Instance it, Signature s, uint level, int fade) {
    uint fading = fadingLevels(s);
    uint bucket = s.extents.z + (isMirrored(it) ? s.flags.x : 0u) + level + uint(bitCount(fading & ((1u << level) - 1u)));
    bucket += fade != 0 ? fading >> level & 1u : 0u;
    uint place = atomicAdd(buckets[bucket].instanceCount, 1u);
    // Windows grow a frame later than the instances may.
    if (place < buckets[bucket].maxSlots) visibility[buckets[bucket].bufferOffset + place] = visibilityWord(it, fade);
}

uniform vec4 _CameraSubject;

// 0 around the camera and on its way to what it follows: a crown there would fill the picture. Lower down is the trunk, where there is room.
float shareBeforeEye(Volume volume) {
    mat3 edges = volume.halfEdges;
    vec3 crown = volume.centre + edges[1] * 0.35, look = _CameraSubject.xyz - _CameraPosition.xyz;
    float along = clamp(dot(crown - _CameraPosition.xyz, look) / max(dot(look, look), 0.01), 0.0, 1.0);
    vec3 way = _CameraPosition.xyz + look * along - crown;
    // A slim one hides as much from a little farther away.
    vec3 reach = vec3(length(edges[0]), length(edges[1]), length(edges[2])), off = way * edges / (reach * max(reach, 2.0));
    off.y /= 0.65;
    // Right beside the eye the trunk would be a wall.
    vec3 trunk = abs(volume.centre - _CameraPosition.xyz);
    float beside = trunk.y > edges[1].y + 0.5 ? 1.0 : smoothstep(1.15, 1.3, length(trunk.xz));
    return min(beside, smoothstep(1.1, 1.6, length(off)));
}

void cull(Instance it, uint splits) {
    Signature s = signatureOf(it.prototype);
    Volume volume = volumeOf(it, s);
    if (!isInFrustum(volume, 0.0)) return;
    Choice choice = choose(it, s);
    uint none = levelCount(s);
    float share = isAnimated(s) ? shareBeforeEye(volume) : 1.0;
    if (share <= 0.0) return;
    if (share < choice.share && choice.level < none) choice = Choice(choice.level, none, share);
    if (min(choice.level, choice.next) >= none || isHidden(volume)) return;
    if (choice.level < none && (fadingLevels(s) >> choice.level & 1u) == 0u && !isAnimated(s)) choice.share = 1.0;
    int fade = choice.share < 1.0 ? fadeOf(choice.share) : 0;
    if (choice.level < none) put(it, s, choice.level, fade);
    if (choice.next < none && fade != 0) put(it, s, choice.next, -fade);
}

void main() { walk(visibleChunks[gl_WorkGroupID.x]); }

#kernel CullInstancesShadow
#include choice
#include casters
#include walk
layout(std430) readonly buffer _VisibleShadowChunks { uint visibleChunks[]; };
layout(std430) buffer _ShadowDrawBuckets { Bucket buckets[]; };
layout(std430) writeonly buffer _ShadowVisibilityBuffer { uint visibility[]; };
uniform int _CascadeCount, _ReceiverCullPlaneCount;
uniform bool _ApplyCascadeLimits, _ImproperShadowFrustumCull, _HasReceiverSpheres;
uniform float _SceneShadowDistanceSq;
uniform vec4 _CascadeSpheres[6], _ReceiverCullPlanes[18], _LightPositionRange;

uint fadingSplits(Signature s) { return field(s.flags.w, 0, 3); }
uint bucketsPerLevel(Signature s) { return field(s.flags.w, 3, 4) + 1u; }
uint firstShadowLevel(Signature s) { return field(s.flags.z, 24, 3); }

// Nobody sees the fine parts of a shadow.
uint shadowLevel(Signature s, uint level) {
    uint none = levelCount(s), coarser = clamp(level + 1u, firstShadowLevel(s), none - 1u);
    return level < none && field(s.flags.z, 8 + int(coarser), 1) != 0u ? coarser : none;
}

bool isInRange(Instance it, Signature s, Volume volume) {
    float limitSq = field(s.flags.w, 24, 1) != 0u ? _SceneShadowDistanceSq : uintBitsToFloat(s.centre.w);
    bool isInside = limitSq <= 0.0 || it.distanceSq <= limitSq;
    isInside = isInside && (_LightPositionRange.w <= 0.0 || distance(volume.centre, _LightPositionRange.xyz) <= _LightPositionRange.w + volume.radius);
    for (int i = 0; i < _ReceiverCullPlaneCount; i++) isInside = isInside && reaches(volume, _ReceiverCullPlanes[i], 0.0);
    return isInside;
}

bool shadesSphere(Volume volume, vec4 sphere) {
    vec3 way = mat3(_WorldToLightRotation) * volume.centre - sphere.xyz;
    return length(vec3(way.xy, max(way.z, 0.0))) <= sphere.w + volume.radius;
}

void put(Instance it, Signature s, uint level, uint split, int fade) {
    uint bucket = s.extents.w + (isMirrored(it) ? s.flags.y : 0u) + bucketsPerLevel(s) * (level - firstShadowLevel(s));
    bucket += split + min(split, fadingSplits(s)) + (fade != 0 ? 1u : 0u);
    uint place = atomicAdd(buckets[bucket].instanceCount, 1u);
    if (place < buckets[bucket].maxSlots) visibility[buckets[bucket].bufferOffset + place] = visibilityWord(it, fade);
}

void cull(Instance it, uint splits) {
    Signature s = signatureOf(it.prototype);
    Volume volume = volumeOf(it, s);
    uint limit = bucketsPerLevel(s) - fadingSplits(s);
    if (_ApplyCascadeLimits) limit = min(limit, field(s.flags.z, 27, 2) + 1u);
    splits &= (1u << limit) - 1u;
    for (int split = 0; split < _CascadeCount; split++)
        if (!touchesSplit(volume, split) || (_HasReceiverSpheres && !shadesSphere(volume, _CascadeSpheres[split]))) splits &= ~(1u << split);
    if (splits == 0u || !isInRange(it, s, volume)) return;
    if (_ImproperShadowFrustumCull && field(s.flags.w, 7, 1) != 0u && !isInFrustum(volume, unpackHalf2x16(s.flags.w >> 8).x))
        splits &= _LastingSplits;

    Choice choice = choose(it, s);
    uint none = levelCount(s), level = shadowLevel(s, choice.level), next = shadowLevel(s, choice.next);
    for (; splits != 0u && min(level, next) < none; splits &= splits - 1u) {
        int split = findLSB(splits);
        if (!lasts(split) && !isShadowSeen(volume, split)) continue;
        int fade = choice.share < 1.0 && level != next && uint(split) < fadingSplits(s) ? fadeOf(choice.share) : 0;
        if (level < none) put(it, s, level, uint(split), fade);
        if (next < none && fade != 0) put(it, s, next, uint(split), -fade);
    }
}

void main() { walk(visibleChunks[gl_WorkGroupID.x]); }

#kernel FinalizeDrawArgs
#define BUCKETS _DrawBuckets
#define ARGUMENTS _IndirectArgs
#define BUCKET_OF_COMMAND _ArgsToBucket
#define COMMAND_COUNT _DrawCommandCount
#include finalize

#kernel FinalizeShadowDrawArgs
#define BUCKETS _ShadowDrawBuckets
#define ARGUMENTS _ShadowIndirectArgs
#define BUCKET_OF_COMMAND _ShadowArgsToBucket
#define COMMAND_COUNT _ShadowDrawCommandCount
#include finalize
