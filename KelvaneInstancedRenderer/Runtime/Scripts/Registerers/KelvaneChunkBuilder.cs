using System.Runtime.InteropServices;

namespace Quarnby;

/// <summary>Cuts a flat list of instances into ranges that each fit a chunk, with a box around each.</summary>
public static class KelvaneChunkBuilder
{
    /// <summary>The ranges count in <paramref name="instances"/>: the caller's own array, or a copy that is sorted by cells.</summary>
    public readonly record struct Layout(InstanceData[] instances, List<ChunkRange> ranges);

    /// <param name="protoExtents">How far each prototype reaches from its pivot.</param>
    public static Layout Build(InstanceData[] instances, ReadOnlySpan<float> protoExtents, int maxPerChunk, ChunkMode mode, float chunkSize)
    {
        var layout = new Layout(instances, []);
        maxPerChunk = Math.Max(1, maxPerChunk);
        if (mode is ChunkMode.Static)
            SortByCell(ref layout, maxPerChunk, chunkSize);
        else if (mode is ChunkMode.StaticSingleChunk or ChunkMode.DynamicGlobalChunk)
            EmitRanges(layout.ranges, 0, instances.Length, maxPerChunk);
        ComputeRangeBounds(layout.instances, protoExtents, layout.ranges);
        return layout;
    }

    public static void SortByCell(ref Layout layout, int maxPerChunk, float chunkSize)
    {
        var count = layout.instances.Length;
        var cellIds = new int[count];
        var cursors = new int[count];
        var sorted = new InstanceData[count];
        var cells = AssignCells(layout.instances, chunkSize, [], cellIds, cursors);
        foreach (var (start, runCount) in CountsToCursors(cursors.AsSpan(0, cells)))
            EmitRanges(layout.ranges, start, runCount, maxPerChunk);
        ScatterByCell(layout.instances, cellIds, cursors, sorted);
        layout = layout with { instances = sorted };
    }

    public static void EmitRanges(List<ChunkRange> ranges, int start, int runCount, int maxPerChunk)
    {
        for (var offset = 0; offset < runCount; offset += maxPerChunk)
            ranges.Add(new(start + offset, Math.Min(runCount - offset, maxPerChunk), default, default));
    }

    /// <summary>Numbers the cells of the ground in the order in which they first occur, and answers how many there are.</summary>
    public static int AssignCells(
        ReadOnlySpan<InstanceData> instances,
        float chunkSize,
        Dictionary<(int X, int Z), int> cellMap,
        Span<int> cellIds,
        Span<int> cellCounts
    )
    {
        for (var i = 0; i < instances.Length; i++)
        {
            var cell = CellOf(instances[i].position, chunkSize);
            if (!cellMap.TryGetValue(cell, out cellIds[i]))
                cellMap.Add(cell, cellIds[i] = cellMap.Count);
            cellCounts[cellIds[i]]++;
        }
        return cellMap.Count;
    }

    /// <summary>Within a cell the order is kept.</summary>
    public static void ScatterByCell(ReadOnlySpan<InstanceData> src, ReadOnlySpan<int> cellIds, Span<int> cursors, Span<InstanceData> dst)
    {
        for (var i = 0; i < src.Length; i++)
            dst[cursors[cellIds[i]]++] = src[i];
    }

    public static void ComputeRangeBounds(ReadOnlySpan<InstanceData> instances, ReadOnlySpan<float> protoExtents, List<ChunkRange> ranges)
    {
        foreach (ref var range in CollectionsMarshal.AsSpan(ranges))
        {
            var box = Bounds.None;
            foreach (ref readonly var instance in instances.Slice(range.start, range.count))
            {
                var extent = (uint)instance.signatureIndex < protoExtents.Length ? protoExtents[instance.signatureIndex] : 1;
                var scale = Vector3.Abs(instance.scale);
                var radius = new Vector3(extent * float.MaxNumber(scale.X, float.MaxNumber(scale.Y, scale.Z)));
                box = box.With(new Bounds(instance.position - radius, instance.position + radius));
            }
            range = range with { boundsMin = box.Min, boundsMax = box.Max };
        }
    }

    /// <summary>From a source's own numbering of prototypes to the renderer's; what the table lacks gets −1.</summary>
    public static void RemapSignatureIndices(Span<InstanceData> instances, ReadOnlySpan<int> localToGlobal)
    {
        foreach (ref var instance in instances)
            instance.signatureIndex = (uint)instance.signatureIndex < localToGlobal.Length ? localToGlobal[instance.signatureIndex] : -1;
    }

    public static (int X, int Z) CellOf(Vector3 position, float chunkSize) =>
        (Floor(position.X / chunkSize), Floor(position.Z / chunkSize));

    /// <summary>Each cell's count becomes the place where its run begins. Answers the runs.</summary>
    internal static (int Start, int Count)[] CountsToCursors(Span<int> cellCounts)
    {
        var runs = new (int, int)[cellCounts.Length];
        for (int cell = 0, sum = 0; cell < runs.Length; cell++)
        {
            runs[cell] = (sum, cellCounts[cell]);
            (cellCounts[cell], sum) = (sum, sum + cellCounts[cell]);
        }
        return runs;
    }

    private static int Floor(float value) => float.IsPositiveInfinity(value) ? int.MinValue : (int)MathF.Floor(value);
}
