namespace Quarnby;

/// <summary>A source's handle of one instance. It can't tell that its instance is gone: forget it with its chunk.</summary>
/// <param name="ChunkId">May be an overflow chunk of the one that the source asked for.</param>
public readonly record struct InstanceLink(int ChunkId, int GlobalKelvaneSlotIndex)
{
    public static readonly InstanceLink Invalid = new(-1, -1);

    public bool IsValid => GlobalKelvaneSlotIndex >= 0;

    public override string ToString() => IsValid ? $"Instance(chunk={ChunkId}, slot={GlobalKelvaneSlotIndex})" : "Instance(Invalid)";
}
