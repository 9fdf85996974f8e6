namespace Quarnby.Engine;

/// <summary>What a <see cref="BatchGroup"/> draws in one view. Only commands within a range count.</summary>
public sealed class CullingOutput
{
    public List<IndirectCommand> Commands { get; } = [];
    public List<DrawRange> Ranges { get; } = [];

    internal void Clear()
    {
        Commands.Clear();
        Ranges.Clear();
    }
}
