namespace Quarnby.Engine;

/// <summary>Many lamps without a node for each, such as those of all streets.</summary>
public sealed class LampInstances : LampGroup
{
    public LampLight[] Lamps { get; set; } = [];

    internal override ReadOnlySpan<LampLight> Placed() => Lamps;
}
