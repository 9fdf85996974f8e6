namespace Quarnby;

/// <summary>Nodes that were turned into the instances of one chunk. The instances number their prototypes as the group does.</summary>
/// <param name="sourceObjectIndices">For each instance the place of its node among the group's; negative = none.</param>
public readonly record struct CachedChunk(InstanceData[] instances, Bounds bounds, int[] sourceObjectIndices);
