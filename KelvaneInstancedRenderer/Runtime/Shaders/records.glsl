// The records of the C# side. Their fields are scalars, for vec3 and vec4 would pad them.
struct Chunk { float minX, minZ, maxX, maxZ, minY, maxY; uint poolRefStart, poolCount; float cullDistanceSq, instanceCullDistanceSq; };
struct Bucket { uint bufferOffset, instanceCount, maxSlots; };
struct Transform { float qx, qy, qz, qw, sx, sy, sz, px, py, pz; };
struct SlotSet { uint pool, maskLo, maskHi; };
struct Cycle { float progress; int isBoundary; };

// A slot on its way from one level to another: from | to << 8 | FADE_KNOWN. All zero until its first update.
struct Fade { uint levels; float progress; };

const uint FADE_KNOWN = 0x10000u;
const uint NO_PROTOTYPE = 0xFFFFu;
const uint POOL_SIZE = 16u;

// Many groups continue in the second dimension.
uint flatIndex(uint threadsPerGroup) {
    return (gl_WorkGroupID.y * gl_NumWorkGroups.x + gl_WorkGroupID.x) * threadsPerGroup + gl_LocalInvocationIndex;
}
