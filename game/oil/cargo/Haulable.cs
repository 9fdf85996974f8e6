namespace Quarnby;

/// <summary>
/// Something that travels by hand and by vehicle. It lies in the world, hangs in the hands or stands in a cargo place;
/// in the last two it is loaded, goes where its parent goes and touches nothing.
/// </summary>
public abstract class Haulable : Component
{
    private static readonly List<Haulable> Things = [];

    /// <summary>Those that are switched on, loaded ones included.</summary>
    public static IReadOnlyList<Haulable> All => Things;

    public bool IsLoaded { get; private set; }

    /// <summary>What it has paid experience for.</summary>
    public HaulExpStage PaidStages { get; set; }

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        Things.Clear();
    }

    protected override void Activated() => Things.Add(this);

    protected override void Deactivated() => Things.Remove(this);

    public void MarkAsLoaded(bool loaded) => IsLoaded = loaded;

    /// <summary>True the first time that this thing reaches the stage: then it pays experience.</summary>
    public bool TryClaimHaulExp(HaulExpStage stage)
    {
        if ((PaidStages & stage) != 0)
            return false;
        PaidStages |= stage;
        return true;
    }

    /// <summary>Pays the experience of a stage, once.</summary>
    public void EarnHaulExp(HaulExpStage stage, int amount)
    {
        if (TryClaimHaulExp(stage) && PlayerLevelSystem.Instance is { } levels)
            Earn(levels, amount);
    }

    protected virtual void Earn(PlayerLevelSystem levels, int amount) => levels.AddExp(amount);

    /// <summary>For what comes from a save or a store, and was paid for before.</summary>
    public void MarkHaulExpSpent() => PaidStages = HaulExpStage.All;

    public virtual void AttachToCargoSlot(Node slot)
    {
        Carrying.Lift(Node);
        Carrying.Seat(Node, slot, Vector3.Zero, Quaternion.Identity);
        MarkAsLoaded(true);
    }

    /// <summary>Gives it back to the world where it is.</summary>
    public virtual void DetachFromCargo()
    {
        Node.SetParent(null);
        Carrying.LetGo(Node);
        MarkAsLoaded(false);
    }
}
