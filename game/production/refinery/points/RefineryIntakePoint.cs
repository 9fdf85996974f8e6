/*
 * Lets a player empty carried crude into the refinery, or offers the access where it has not been
 * bought. The controller judges the hands and does the pouring; this point turns its IntakeState
 * into icon, focus and prompt, and calls Explain when an attempt fails.
 */
using static Quarnby.RefineryController;

namespace Quarnby;

/// <summary>The funnel into which crude is poured by hand.</summary>
public sealed class RefineryIntakePoint : RefineryPoint<IntakeState>
{
    public RefineryController? refinery;
    public bool showHintWhenHandsEmpty = true;

    public override bool IsAvailable => refinery.Live is not null && (showHintWhenHandsEmpty || LocalHandsBusy);
    public override InteractionSlot Slot => InteractionSlot.Item;
    /// <summary>
    /// NoAccess ranks with Ready because Interact does something useful in both: it sells or it
    /// pours.
    /// </summary>
    public override int FocusPriority => Shown is IntakeState.Ready or IntakeState.NoAccess ? 0 : HintPriority;

    public override InteractionIcon PromptIcon =>
        Shown switch
        {
            IntakeState.Ready => IconOr(InteractionIcon.PutBarrel),
            IntakeState.NoAccess => InteractionIcon.Buy,
            _ => InteractionIcon.Blocked,
        };

    /// <summary>
    /// With no live refinery the state falls back to EmptyHands, so icon and prompt still have a
    /// value to work from.
    /// </summary>
    protected override IntakeState Shown => refinery.Live?.EvaluateIntake(LocalCarry, out _) ?? IntakeState.EmptyHands;

    protected override void Created() => refinery ??= this.FindOwner<RefineryController>("приём нефти не работает");

    public override void Interact(PlayerInteraction player)
    {
        if (refinery.Live is not { } plant)
            return;
        // Access comes before the hands are looked at, so even an empty-handed player gets the
        // purchase request.
        if (!plant.HasAccess)
            plant.RequestAccessPurchase(openPanelAfter: false);
        else if (!plant.TryIntakeFromHands(player.Carry, Node.Position))
            Explain();
    }

    protected override string BuildPrompt(IntakeState shown) =>
        shown switch
        {
            IntakeState.Ready => Loc.GetOr("refinery_intake_prompt", "Слить в резервуар: {0}", ResourceWarehouse.NameOf(ResourceType.Oil)),
            IntakeState.TankFull => Loc.GetOr("refinery_intake_full_prompt", "Резервуар полон"),
            IntakeState.NoAccess => Loc.GetOr("refinery_access_need_prompt", "Нужен доступ к НПЗ"),
            _ => Loc.GetOr("refinery_intake_need_prompt", "Сюда сливают: {0}", ResourceWarehouse.NameOf(ResourceType.Oil)),
        };
}
