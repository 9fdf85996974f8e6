/*
 * Culls the listed chunks for one view of a light and leaves the result in its ShadowViewContext.
 * Execute tests each chunk's layer, distances and splits, packs the survivors into sweepList, and
 * has MarkPrototypes add their splits and levels to each prototype present. A last pass drops the
 * levels of splits that the prototype's reach lies outside. The context needs Take, PrepareSweep
 * and its camera fields first, as the arrays are indexed here without being resized.
 */
namespace Quarnby;

/// <summary>Finds the splits that each chunk throws shadows into, and from them those that each prototype is drawn in.</summary>
public readonly record struct ShadowProtoSweepJob(
    int[] shadowChunks,
    int shadowChunkCount,
    ChunkData[] chunks,
    uint[] chunkLayerMask,
    int[] protoBreakdown,
    LevelReach reach,
    uint cullingLayerMask,
    ShadowViewContext view
) : IJob
{
    public void Execute()
    {
        // Marks are only ever added with OR below, so bits of an earlier sweep would survive
        // without this.
        Array.Clear(view.protoCascadeMask);
        Array.Clear(view.protoCascadeLevels);
        var count = 0;
        foreach (var id in shadowChunks.AsSpan(0, shadowChunkCount))
        {
            ref readonly var chunk = ref chunks[id];
            if (chunk.poolCount == 0 || (chunkLayerMask[id] & cullingLayerMask) == 0)
                continue;
            var distanceSq = CullingPlanes.DistanceSq(chunk.bounds, view.lod.cameraPosition);
            var mask = IsInRange(chunk, distanceSq) ? SplitsOf(chunk) : 0;
            if (mask == 0)
                continue;
            // The id has the low 24 bits and the splits the high 8. Chunk 5 in splits 0 and 2
            // becomes 0x05000005.
            view.sweepList[count++] = id | (int)(mask << 24);
            MarkPrototypes(id, mask, distanceSq);
        }
        view.sweepListCount = count;
        for (var p = 0; p < view.protoMaskStride; p++)
            view.protoCascadeLevels[p] &= LevelsInSplits(p);
    }

    private ulong LevelsInSplits(int p)
    {
        var levels = 0ul;
        // A prototype that no chunk marked ends the loop at once and gets no levels.
        for (var split = 0; split < view.cascadeCount && view.protoCascadeMask[p] != 0; split++)
            if (reach.IsInside(PlanesOf(split), p))
                levels |= (ulong)byte.MaxValue << (split * LevelReach.MostLevels);
        return levels;
    }

    private ReadOnlySpan<Vector4> PlanesOf(int split) =>
        view.cascadePlanes.AsSpan(split * ShadowViewContext.PlanesPerSplit, view.cascadePlaneCounts[split]);

    private bool IsInRange(in ChunkData chunk, float distanceSq)
    {
        // Zero stands for no limit. With 100 of its own and 400 for the scene, a chunk that uses
        // the scene's distance gets 400; a scene distance of 0 lifts the limit.
        var limitSq = chunk.shadowDistanceSq;
        if (chunk.anyProtoUsesSceneShadowDistance)
            limitSq = view.sceneShadowDistanceSq > 0 ? MathF.Max(limitSq, view.sceneShadowDistanceSq) : 0;
        if (distanceSq > chunk.instanceCullDistanceSq || (limitSq > 0 && distanceSq > limitSq))
            return false;
        // A sun has a range of 0, so it skips the distance test.
        var (light, range) = (view.lightPosRange.AsVector3(), view.lightPosRange.W);
        return (range <= 0 || CullingPlanes.DistanceSq(chunk.bounds, light) <= range * range) && InReceiverFrustum(chunk.bounds);
    }

    /// <summary>A sun's receiver planes are left to the kernel.</summary>
    private bool InReceiverFrustum(in Bounds box) =>
        view.isOrthoLight || CullingPlanes.AabbInsidePlanes(view.receiverCullPlanes.AsSpan(0, view.receiverCullPlaneCount), box);

    private uint SplitsOf(in ChunkData chunk)
    {
        var limit = view.isOrthoLight ? Math.Min(view.cascadeCount, chunk.maxShadowCascade) : view.cascadeCount;
        var mask = 0u;
        for (var split = 0; split < limit; split++)
            if (SplitContains(split, chunk.bounds) && (!view.hasReceiverSpheres || ShadesSphere(view.cascadeSpheres[split], chunk.bounds)))
                mask |= 1u << split;
        // A chunk outside the padded camera frustum still goes into lasting splits, since they are
        // used after the camera has moved on.
        var planes = view.cameraFrustumPlanes.AsSpan(0, view.cameraFrustumPlaneCount);
        var isAside =
            chunk.useImproperShadowFrustumCulling
            && !CullingPlanes.AabbInsidePlanes(planes, chunk.bounds, chunk.improperShadowFrustumPadding);
        return isAside ? mask & view.lastingSplits : mask;
    }

    private bool SplitContains(int split, in Bounds box) => CullingPlanes.AabbInsidePlanes(PlanesOf(split), box);

    /// <summary>The box must reach into the sphere's outline across the light, and not begin behind its far side.</summary>
    private bool ShadesSphere(Vector4 sphere, in Bounds box)
    {
        // In the light's space Z runs along the light. Giving the sphere's centre the box's own
        // Min.Z leaves only the distance across it. With a radius of 5 and a box 3 aside, room is
        // 16, so the box may begin at most 4 beyond the centre.
        var turned = box.Through(view.worldToLightRotation);
        var aside = CullingPlanes.DistanceSq(turned, new(sphere.X, sphere.Y, turned.Min.Z));
        var room = (sphere.W * sphere.W) - aside;
        return room >= 0 && turned.Min.Z <= sphere.Z + MathF.Sqrt(room);
    }

    private void MarkPrototypes(int id, uint mask, float distanceSq)
    {
        var row = protoBreakdown.AsSpan(id * view.protoMaskStride, view.protoMaskStride);
        for (var p = 0; p < row.Length; p++)
        {
            if (row[p] == 0)
                continue;
            var limit = view.prototypeShadowDistances[p];
            // Multiplying by the absolute value keeps the sign: −2 gives −4, which the next test
            // takes as no limit, while 3 gives 9.
            var limitSq = limit == KelvaneRenderer.kUseSceneShadowDistance ? view.sceneShadowDistanceSq : limit * MathF.Abs(limit);
            if (limitSq > 0 && distanceSq > limitSq)
                continue;
            view.protoCascadeMask[p] |= mask;
            ulong levels = reach.ShadowLevelsIn(chunks[id].bounds, p);
            // Each round clears the lowest set bit, so a mask of binary 101 visits splits 0 and 2
            // and puts the levels into their own groups of bits.
            for (var splits = mask; splits != 0; splits &= splits - 1)
                view.protoCascadeLevels[p] |= levels << (BitOperations.TrailingZeroCount(splits) * LevelReach.MostLevels);
        }
    }
}
