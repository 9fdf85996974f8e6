namespace Quarnby;

/// <summary>Stands the ghosts of packs on the cargo places of a ghost.</summary>
public sealed class GhostCargoRig : Component
{
    private const int EmptySlot = int.MinValue,
        OilType = (int)ResourceType.Oil;

    private sealed class Slot(Node place)
    {
        public readonly Node Place = place;
        public Node? Visual;
        public int VisualType;
    }

    public int SlotCount => Slots.Length;

    private Slot[] Slots =>
        field ??= [.. Node.GetAllInChildren<GhostCargoSlot>(evenInactive: true).Select(static slot => new Slot(slot.Node))];

    /// <summary>Shows so many barrels.</summary>
    public void SetCount(int count) => SetComposition([OilType, count], 0);

    /// <summary>Shows the units of a list of type, count, type, count … but for its first ones, as far as there are places.</summary>
    /// <returns>The units that were skipped or placed: what the next bed has to skip.</returns>
    public int SetComposition(ReadOnlySpan<int> typeCountPairs, int skipUnits)
    {
        var (filled, toSkip) = (0, Math.Max(0, skipUnits));
        for (var i = 0; i + 1 < typeCountPairs.Length; i += 2)
        {
            var count = Math.Max(0, typeCountPairs[i + 1]);
            var skipped = Math.Min(count, toSkip);
            toSkip -= skipped;
            for (var left = count - skipped; left > 0 && filled < Slots.Length; left--)
                Show(Slots[filled++], typeCountPairs[i]);
        }
        for (var i = filled; i < Slots.Length; i++)
            Show(Slots[i], EmptySlot);
        return skipUnits + filled;
    }

    /// <summary>An emptied place keeps its pack hidden, for the next load is mostly of the same.</summary>
    private static void Show(Slot slot, int type)
    {
        if (type != EmptySlot && (slot.Visual is null || slot.VisualType != type))
        {
            slot.Visual?.Destroy();
            slot.Visual = GhostModelFactory.CreatePackGhost((ResourceType)type, slot.Place);
            slot.VisualType = type;
        }
        slot.Visual?.IsActive = type != EmptySlot;
    }
}
