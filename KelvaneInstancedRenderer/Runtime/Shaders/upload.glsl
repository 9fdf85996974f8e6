#include records
uniform uint _TRSTotalSlots;

// The matrix buffer begins with three regions of three rows a slot: to the world, from the world, to the world a frame ago.
uint matrixRow(uint region, uint slot, uint totalSlots) { return (region * totalSlots + slot) * 3u; }

// Sixteen threads share a set. The slot of this one, or a number beyond all slots.
uint slotIn(SlotSet set, uint thread) {
    return (set.maskLo >> thread % POOL_SIZE & 1u) != 0u ? set.pool * POOL_SIZE + thread % POOL_SIZE : ~0u;
}

#kernel ScatterUploadInstances
layout(local_size_x = 256) in;
struct Staged { float px, py, pz, qx, qy, qz, qw, sx, sy, sz; uint word; };
layout(std430) readonly buffer _UploadStagedSrc { Staged staged[]; };
layout(std430) readonly buffer _ScatterDst { uint slots[]; };
layout(std430) writeonly buffer _UploadInstanceDst { uint instances[]; };
layout(std430) writeonly buffer _UploadRotScaleDst { Transform transforms[]; };
uniform uint _ScatterCount;

void main() {
    uint i = flatIndex(256u);
    if (i >= _ScatterCount || slots[i] >= _TRSTotalSlots) return;
    Staged s = staged[i];
    instances[slots[i]] = s.word;
    transforms[slots[i]] = Transform(s.qx, s.qy, s.qz, s.qw, s.sx, s.sy, s.sz, s.px, s.py, s.pz);
}

#kernel ScatterClearInstances
layout(local_size_x = 256) in;
layout(std430) readonly buffer _SlotSetCmds { SlotSet sets[]; };
layout(std430) writeonly buffer _ClearInstanceDst { uint instances[]; };
layout(std430) writeonly buffer _ClearRotScaleDst { Transform transforms[]; };
uniform uint _SlotSetCount;

void main() {
    uint i = flatIndex(256u);
    if (i >= _SlotSetCount * POOL_SIZE) return;
    uint slot = slotIn(sets[i / POOL_SIZE], i);
    if (slot >= _TRSTotalSlots) return;
    instances[slot] = NO_PROTOTYPE;
    transforms[slot] = Transform(0.0, 0.0, 0.0, 1.0, 0.0, 0.0, 0.0, 0.0, 0.0, 0.0);
}

#kernel ScatterInitFadeStates
layout(local_size_x = 256) in;
layout(std430) readonly buffer _SlotSetCmds { SlotSet sets[]; };
layout(std430) writeonly buffer _InitFadeDst { Fade fades[]; };
uniform uint _SlotSetCount, _InitFadeDstCapacity;

void main() {
    uint i = flatIndex(256u);
    if (i >= _SlotSetCount * POOL_SIZE) return;
    uint slot = slotIn(sets[i / POOL_SIZE], i);
    if (slot < _InitFadeDstCapacity) fades[slot] = Fade(0u, 0.0);
}

#kernel InitFadeStateTyped
layout(local_size_x = 256) in;
layout(std430) writeonly buffer _InitFadeDst { Fade fades[]; };
uniform uint _InitFadeDstOffset, _InitFadeCount;

void main() {
    uint i = flatIndex(256u);
    if (i < _InitFadeCount) fades[_InitFadeDstOffset + i] = Fade(0u, 0.0);
}

#kernel ScatterUploadInts
layout(local_size_x = 256) in;
#define RECORD int
#define SOURCE _UploadIntSrc
#define PLACES _IntScatterDst
#define TARGET _UploadIntDst
#define COUNT _IntScatterCount
#include scatter

#kernel ScatterWriteChunks
layout(local_size_x = 256) in;
#define RECORD Chunk
#define SOURCE _ChunkStagingSrc
#define PLACES _ChunkStagingIndices
#define TARGET _ChunkScatterDst
#define COUNT _ChunkScatterCount
#include scatter

#kernel ScatterWriteSignatures
layout(local_size_x = 64) in;
struct Signature { uvec4 rows[6]; };
#define RECORD Signature
#define SOURCE _SigStagingSrc
#define PLACES _SigStagingIndices
#define TARGET _SigScatterDst
#define COUNT _SigScatterCount
#include scatter

#kernel ScatterWriteColors
layout(local_size_x = 256) in;
layout(std430) readonly buffer _ColorStagingSrc { uvec2 slotAndColor[]; };
layout(std430) writeonly buffer _CopyDst { uint words[]; };
uniform uint _ColorScatterCount, _ColorRegionOffsetUint;

void main() {
    uint i = flatIndex(256u);
    if (i < _ColorScatterCount && slotAndColor[i].x < _TRSTotalSlots) words[_ColorRegionOffsetUint + slotAndColor[i].x] = slotAndColor[i].y;
}

#kernel ScatterWriteSigOverrides
layout(local_size_x = 256) in;
layout(std430) readonly buffer _SigOverrideSrc { uvec2 slotAndPrototype[]; };
layout(std430) buffer _UploadInstanceDst { uint instances[]; };
uniform uint _SigOverrideCount;

void main() {
    uint i = flatIndex(256u);
    if (i >= _SigOverrideCount) return;
    uvec2 entry = slotAndPrototype[i];
    if (entry.x < uint(instances.length())) instances[entry.x] = instances[entry.x] & 0xFFFF0000u | entry.y & 0xFFFFu;
}

#kernel ScatterWriteSH
layout(local_size_x = 256) in;
layout(std430) readonly buffer _SHScatterSrc { vec4 staged[]; };
layout(std430) readonly buffer _SHScatterSlots { uint slots[]; };
layout(std430) writeonly buffer _CopyDst { vec4 rows[]; };
uniform uint _SHScatterCount, _SHRegionOffsetBytes;

void main() {
    uint i = flatIndex(256u);
    if (i < _SHScatterCount * 8u && slots[i / 8u] < _TRSTotalSlots) rows[_SHRegionOffsetBytes / 16u + slots[i / 8u] * 8u + i % 8u] = staged[i];
}

#kernel TRSPatchInstances
layout(local_size_x = 256) in;
struct Patch { uint slot, flags; float px, py, pz, qx, qy, qz, qw, sx, sy, sz; };
layout(std430) readonly buffer _TRSPatchSrc { Patch patches[]; };
layout(std430) buffer _UploadRotScaleDst { Transform transforms[]; };
uniform uint _TRSPatchCount;

void main() {
    uint i = flatIndex(256u);
    if (i >= _TRSPatchCount) return;
    Patch p = patches[i];
    if (p.slot >= _TRSTotalSlots) return;
    if ((p.flags & 1u) != 0u) {
        transforms[p.slot].px = p.px;
        transforms[p.slot].py = p.py;
        transforms[p.slot].pz = p.pz;
    }
    if ((p.flags & 2u) != 0u) {
        transforms[p.slot].qx = p.qx;
        transforms[p.slot].qy = p.qy;
        transforms[p.slot].qz = p.qz;
        transforms[p.slot].qw = p.qw;
    }
    if ((p.flags & 4u) != 0u) {
        transforms[p.slot].sx = p.sx;
        transforms[p.slot].sy = p.sy;
        transforms[p.slot].sz = p.sz;
    }
}

#kernel ComputeMatricesFromTRSBatched
layout(local_size_x = 256) in;
layout(std430) readonly buffer _InstanceRotScale { Transform transforms[]; };
layout(std430) readonly buffer _SettleSlotIndices { uint slots[]; };
layout(std430) buffer _CopyDst { vec4 rows[]; };
uniform uint _TRSBatchCount, _TRSPrevMMode, _ColorRegionOffsetUint;
uniform bool _ColorEnabled;

const uint PREVIOUS_INIT = 1u;

vec3 turned(vec4 q, vec3 v) { return v + 2.0 * cross(q.xyz, cross(q.xyz, v) + q.w * v); }

void store(uint region, uint slot, mat3 axes, vec3 position) {
    uint row = matrixRow(region, slot, _TRSTotalSlots);
    for (int i = 0; i < 3; i++) rows[row + uint(i)] = vec4(axes[0][i], axes[1][i], axes[2][i], position[i]);
}

void main() {
    uint i = flatIndex(256u);
    if (i >= _TRSBatchCount) return;
    uint slot = slots[i];
    if (slot >= _TRSTotalSlots) return;
    Transform t = transforms[slot];
    vec4 q = vec4(t.qx, t.qy, t.qz, t.qw);
    vec3 position = vec3(t.px, t.py, t.pz), scale = vec3(t.sx, t.sy, t.sz);
    mat3 turn = mat3(turned(q, vec3(1, 0, 0)), turned(q, vec3(0, 1, 0)), turned(q, vec3(0, 0, 1)));
    mat3 axes = mat3(turn[0] * scale.x, turn[1] * scale.y, turn[2] * scale.z);
    vec3 shrink = scale / max(scale * scale, 1e-30);
    mat3 back = transpose(mat3(turn[0] * shrink.x, turn[1] * shrink.y, turn[2] * shrink.z));
    store(0u, slot, axes, position);
    store(1u, slot, back, -(back * position));
    if (_TRSPrevMMode != PREVIOUS_INIT) return;
    store(2u, slot, axes, position);
    // Nothing else clears the paint of the slot's last owner. One component at a time: the other three are other threads'.
    uint word = _ColorRegionOffsetUint + slot;
    if (!_ColorEnabled) return;
    if (word % 4u == 0u) rows[word / 4u].x = 0.0;
    else if (word % 4u == 1u) rows[word / 4u].y = 0.0;
    else if (word % 4u == 2u) rows[word / 4u].z = 0.0;
    else rows[word / 4u].w = 0.0;
}

#kernel SettleMotionVectors
layout(local_size_x = 256) in;
layout(std430) readonly buffer _SettleSlotIndices { uint slots[]; };
layout(std430) buffer _CopyDst { vec4 rows[]; };
uniform uint _SettleCount, _SettlePrevMBaseBytes;

void main() {
    uint i = flatIndex(256u);
    if (i >= _SettleCount || slots[i] >= _TRSTotalSlots) return;
    uint first = slots[i] * 3u;
    for (uint row = 0u; row < 3u; row++) rows[_SettlePrevMBaseBytes / 16u + first + row] = rows[first + row];
}

#kernel ShiftAllInstances
layout(local_size_x = 256) in;
layout(std430) buffer _UploadRotScaleDst { Transform transforms[]; };
layout(std430) buffer _CopyDst { vec4 rows[]; };
uniform vec4 _ShiftOffset;
uniform uint _ShiftCount, _ShiftTotalSlots;

void main() {
    uint slot = flatIndex(256u);
    if (slot >= _ShiftCount) return;
    transforms[slot].px += _ShiftOffset.x;
    transforms[slot].py += _ShiftOffset.y;
    transforms[slot].pz += _ShiftOffset.z;
    for (uint i = 0u; i < 3u; i++) {
        uint back = matrixRow(1u, slot, _ShiftTotalSlots) + i;
        rows[matrixRow(0u, slot, _ShiftTotalSlots) + i].w += _ShiftOffset[i];
        rows[back].w -= dot(rows[back].xyz, _ShiftOffset.xyz);
        rows[matrixRow(2u, slot, _ShiftTotalSlots) + i].w += _ShiftOffset[i];
    }
}

#kernel ShiftAllChunks
layout(local_size_x = 64) in;
layout(std430) buffer _ChunkScatterDst { Chunk chunks[]; };
uniform vec4 _ShiftOffset;
uniform uint _ShiftCount;

void main() {
    uint i = flatIndex(64u);
    if (i >= _ShiftCount) return;
    chunks[i].minX += _ShiftOffset.x;
    chunks[i].maxX += _ShiftOffset.x;
    chunks[i].minY += _ShiftOffset.y;
    chunks[i].maxY += _ShiftOffset.y;
    chunks[i].minZ += _ShiftOffset.z;
    chunks[i].maxZ += _ShiftOffset.z;
}

#kernel CopyBufferRegion
layout(local_size_x = 256) in;
layout(std430) readonly buffer _CopySrc { uint from[]; };
layout(std430) writeonly buffer _CopyDst { uint to[]; };
uniform uint _CopySrcOffsetBytes, _CopyDstOffsetBytes, _CopyCountUint4, _CopyTailUints;

// A thread copies four words, or one of the tail.
void main() {
    uint i = flatIndex(256u);
    if (i >= _CopyCountUint4 + _CopyTailUints) return;
    uint first = i + 3u * min(i, _CopyCountUint4), end = first + (i < _CopyCountUint4 ? 4u : 1u);
    for (uint word = first; word < end; word++) to[_CopyDstOffsetBytes / 4u + word] = from[_CopySrcOffsetBytes / 4u + word];
}

#kernel CopyInstanceBuffer
#define RECORD uint
#define SOURCE _CopyInstanceSrc
#define TARGET _CopyInstanceDst
#include copy

#kernel CopyRotScaleBuffer
#define RECORD Transform
#define SOURCE _CopyRotScaleSrc
#define TARGET _CopyRotScaleDst
#include copy

#kernel CopyChunkRegion
#define RECORD Chunk
#define SOURCE _CopyChunkSrc
#define TARGET _CopyChunkDst
#include copy

#kernel CopyFadeStateRegion
#define RECORD Fade
#define SOURCE _CopyFadeSrc
#define TARGET _CopyFadeDst
#include copy

#kernel UpdateFadeStatesPerPrototype
#include fading
layout(std430) readonly buffer _ProtoCrossfadeStates { Cycle cycles[]; };

bool advance(inout Fade fade, Instance it, Signature s) { return cycles[it.prototype].isBoundary != 0; }

#kernel UpdateFadeStatesPerInstance
#include fading
uniform float _DeltaTime;

bool advance(inout Fade fade, Instance it, Signature s) {
    float seconds = float(s.density.x >> 16) / 6553.5;
    fade.progress += _DeltaTime / max(seconds, 0.001);
    return fade.progress >= 1.0 || field(fade.levels, 0, 8) == field(fade.levels, 8, 8);
}
