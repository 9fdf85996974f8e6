/*
 * Common base of the points where a pack changes hands. A derived point supplies its situation,
 * readiness, icon, prompt and transfer, and this class turns them into focus priority, shown icon
 * and the reaction to a key press. Interact tries the transfer first and explains only after a
 * failure.
 */
namespace Quarnby;

/// <summary>Where packs pass between the player's hands and the factory. One that can't be used now says why.</summary>
public abstract class MiniFactoryHandPoint : TellingPoint<MiniFactoryHandPoint.Situation>
{
    /// <summary>
    /// State is a plain int so that each point can put its own enum or flag in it; it has meaning
    /// only within that point.
    /// </summary>
    public readonly record struct Situation(int State, ResourceType Type, int Packs = 0);

    public override InteractionSlot Slot => InteractionSlot.Item;
    public override int FocusPriority => IsReady ? 0 : HintPriority;
    public override InteractionIcon PromptIcon => IsReady ? IconOr(ReadyIcon) : InteractionIcon.Blocked;

    protected abstract bool IsReady { get; }
    protected abstract InteractionIcon ReadyIcon { get; }

    protected static int PacksInHands => LocalCarry is { HasPack: true } ? 1 : 0;

    public override void Interact(PlayerInteraction player)
    {
        // The transfer is tried even when the point isn't ready. If it fails although the point is
        // ready, nothing is explained, as there is no reason to give.
        if (!TryTransfer(player.Carry) && !IsReady)
            Explain();
    }

    protected abstract bool TryTransfer(PlayerCarry? hands);

    /// <summary>Why what the hands hold can't go in.</summary>
    protected static string IntakeRefusal(Situation now, bool isStockFull) =>
        isStockFull ? Loc.GetOr("mf_intake_full_prompt", "Склад завода полон")
        : now.Packs > 0 ? Loc.GetOr("mf_intake_wrong_prompt", "Завод это не берёт: {0}", ResourceWarehouse.NameOf(now.Type))
        : Loc.GetOr("mf_intake_need_prompt", "Сюда сдают сырьё для рецептов");

    protected void SnapToBelt(MiniFactoryConveyor conveyor, bool atInputStart)
    {
        // Without a usable lane the point stays where it was placed.
        if (conveyor.TryGetInteractionAnchor(atInputStart, out var anchor))
            Node.Position = anchor;
    }
}
