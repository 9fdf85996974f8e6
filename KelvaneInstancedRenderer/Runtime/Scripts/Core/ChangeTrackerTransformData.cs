namespace Quarnby;

/// <summary>The components whose nodes have moved, by <see cref="KelvaneHelpers.GetEntityId"/>, and where they are now.</summary>
public readonly ref struct ChangeTrackerTransformData(ReadOnlySpan<int> ids, ReadOnlySpan<Matrix4x4> matrices)
{
    public readonly ReadOnlySpan<int> transformedIDs = ids;
    public readonly ReadOnlySpan<Matrix4x4> localToWorldMatrices = matrices;

    public int Length => transformedIDs.Length;
}
