/*
 * Holds one chunk's bounds, counts and distance limits as an immutable value.
 */
namespace Quarnby;

public readonly record struct ChunkDebugInfo(
    Bounds bounds,
    int instanceCount,
    int poolCount,
    float cullDistance,
    float shadowDistance,
    uint maxShadowCascade,
    float instanceCullDistance
);
