// One group of threads walks over the slots of one chunk. It is small, for on a software renderer idle threads cost as much as busy ones.
layout(local_size_x = 64) in;
layout(std430) readonly buffer _Chunks { Chunk chunks[]; };
uniform usamplerBuffer _PoolRefs;

Volume volumeOf(Instance it, Signature s) {
    vec3 extents = vec3(unpackHalf2x16(s.extents.x), unpackHalf2x16(s.extents.y).x);
    mat3 edges = mat3(it.axes[0] * extents.x, it.axes[1] * extents.y, it.axes[2] * extents.z);
    return Volume(it.pivot + it.axes * uintBitsToFloat(s.centre.xyz), edges, unpackHalf2x16(s.density.y).x * it.scale);
}

void cull(Instance it, uint splits);

// The chunk's id, and above 24 bits the splits that it touches.
void walk(uint entry) {
    uint id = entry & 0xFFFFFFu, slots = chunks[id].poolCount * POOL_SIZE;
    if (gl_LocalInvocationIndex >= slots) return;
    uint firstPool = chunks[id].poolRefStart;
    float farthestSq = chunks[id].instanceCullDistanceSq;
    for (uint i = gl_LocalInvocationIndex; i < slots; i += gl_WorkGroupSize.x) {
        int pool = int(texelFetch(_PoolRefs, int(firstPool + i / POOL_SIZE)).x);
        Instance it;
        bool isThere = readInstance(uint(max(pool, 0)) * POOL_SIZE + i % POOL_SIZE, it);
        if (pool >= 0 && isThere && it.distanceSq <= farthestSq) cull(it, entry >> 24);
    }
}
