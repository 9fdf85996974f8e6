namespace Quarnby;

/// <summary>From a terrain's trees to instances. A map leads from the terrain's number of a prototype to the renderer's, or to −1.</summary>
public static class TreeExtractionHelpers
{
    public static void ExtractTreeInstances(
        ReadOnlySpan<TreeInstance> trees,
        ReadOnlySpan<int> protoMap,
        ReadOnlySpan<Vector3> templateScales,
        Vector3 terrainPos,
        Vector3 terrainSize,
        List<InstanceData> instances,
        List<int> terrainIndices
    )
    {
        for (var i = 0; i < trees.Length; i++)
        {
            var tree = trees[i];
            if ((uint)tree.Prototype >= protoMap.Length || protoMap[tree.Prototype] < 0)
                continue;
            var rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, tree.Rotation);
            var scale = new Vector3(tree.WidthScale, tree.HeightScale, tree.WidthScale) * templateScales[tree.Prototype];
            instances.Add(new(terrainPos + (tree.Position * terrainSize), rotation, scale, protoMap[tree.Prototype]));
            terrainIndices.Add(i);
        }
    }

    public static void ScatterTreesByCell(
        ReadOnlySpan<InstanceData> srcInstances,
        ReadOnlySpan<int> srcTerrainIndices,
        ReadOnlySpan<int> cellIds,
        Span<int> cursors,
        Span<InstanceData> dstInstances,
        Span<int> dstTerrainIndices
    )
    {
        for (var i = 0; i < srcInstances.Length; i++)
        {
            var place = cursors[cellIds[i]]++;
            (dstInstances[place], dstTerrainIndices[place]) = (srcInstances[i], srcTerrainIndices[i]);
        }
    }

    /// <param name="protrusionTable">By the renderer's prototype index.</param>
    public static Bounds CalculateTreeBounds(
        ReadOnlySpan<InstanceData> instances,
        ReadOnlySpan<TreeReach> protrusionTable,
        TreeReach fallback
    )
    {
        var box = instances.IsEmpty ? default : Bounds.None;
        foreach (ref readonly var tree in instances)
        {
            var reach = (uint)tree.signatureIndex < protrusionTable.Length ? protrusionTable[tree.signatureIndex] : fallback;
            var aside = Math.Max(tree.scale.X, tree.scale.Z) * reach.Aside;
            box = box.With(tree.position - new Vector3(aside, tree.scale.Y * reach.Down, aside))
                .With(tree.position + new Vector3(aside, tree.scale.Y * reach.Up, aside));
        }
        return box;
    }

    /// <summary>From the form of a payload to that of the renderer.</summary>
    public static void RemapExtractedTrees(Span<InstanceData> instances, ReadOnlySpan<int> protoMap, Vector3 terrainPos)
    {
        KelvaneChunkBuilder.RemapSignatureIndices(instances, protoMap);
        foreach (ref var tree in instances)
            tree.position += terrainPos;
    }

    /// <summary>The way back. The mask has a bit for each of the terrain's first 64 prototypes that is used.</summary>
    public static void UnmapExtractedTrees(
        Span<InstanceData> instances,
        ReadOnlySpan<int> globalToLocal,
        Vector3 terrainPos,
        out ulong usedProtoMask
    )
    {
        RemapExtractedTrees(instances, globalToLocal, -terrainPos);
        usedProtoMask = 0;
        foreach (ref readonly var tree in instances)
            usedProtoMask |= (uint)tree.signatureIndex < 64 ? 1UL << tree.signatureIndex : 0;
    }
}
