namespace Quarnby;

/// <summary>Beside a terrain's registerer: paints each of its trees in a colour of its own.</summary>
public sealed class TerrainTreeRandomColor : Component
{
    private TerrainKelvaneRegisterer _registerer = null!;

    protected override void Activated()
    {
        if (Get<TerrainKelvaneRegisterer>() is not { } registerer)
        {
            Log.Error("TerrainTreeRandomColor: no TerrainKelvaneRegisterer was found on this object.", this);
            return;
        }
        _registerer = registerer;
        foreach (var id in registerer.TreeChunkIds)
            ColorAllTreesInChunk(new(id), registerer.GetChunkOwnedTrees(id));
        WhileActive.Listen(registerer.OnTreeChunkWritten, ColorAllTreesInChunk);
    }

    private void ColorAllTreesInChunk(ChunkLink chunk, ReadOnlyMemory<int> indices)
    {
        for (var i = 0; i < indices.Length; i++)
            if (_registerer.Registration.GetInstanceLink(chunk, i) is { IsValid: true } link)
                _registerer.SetColorUnsafe(link, ExampleRandom.AnyColor());
    }
}
