using static Quarnby.PortTradeManager;

namespace Quarnby;

/// <summary>Takes the barrel or pack in the player's hands into the export batch.</summary>
public sealed class PortExportIntakePoint : PierPoint<PortExportIntakePoint.Verdict>
{
    public enum HandsState
    {
        Ready = 0,
        EmptyHands = 1,
        WrongCargo = 2,
        Rejected = 3,
    }

    /// <param name="Voyages">Those done, and whether one is under way: the refusals tell of both.</param>
    public readonly record struct Verdict(
        HandsState Hands,
        ExportIntakeState Reason,
        ResourceType Carried,
        ExportGoodData? Batch,
        (int? Done, bool? IsAtSea) Voyages
    );

    public PortExportBerth? berth;
    public bool showHintWhenHandsEmpty = true;

    public override bool IsAvailable => Port is not null && (showHintWhenHandsEmpty || LocalHandsBusy);
    public override InteractionSlot Slot => InteractionSlot.Item;
    public override int FocusPriority => Shown.Hands == HandsState.Ready ? 0 : HintPriority;

    public override InteractionIcon PromptIcon =>
        Shown switch
        {
            { Hands: HandsState.Ready } => IconOr(LocalCarry!.HasBarrel ? InteractionIcon.PutBarrel : InteractionIcon.PutPack),
            { Reason: ExportIntakeState.Locked } => InteractionIcon.Locked,
            _ => InteractionIcon.Blocked,
        };

    protected override Verdict Shown =>
        new(
            Evaluate(LocalCarry, out var type, out _, out var reason),
            reason,
            type,
            Port?.ActiveExport,
            (Port?.ExportTrips, Port?.IsTankerBusy)
        );

    protected override void Created()
    {
        if ((berth ??= Node.GetInParents<PortExportBerth>()) is null)
            Log.Warning(
                "[PortExportIntakePoint] Не найден PortExportBerth в родителях — пак не долетит до площадки (погрузка работает).",
                this
            );
    }

    /// <summary>A pack is taken only whole.</summary>
    public static HandsState Evaluate(PlayerCarry? carry, out ResourceType type, out int units, out ExportIntakeState reason)
    {
        (type, units, reason) = (default, 0, ExportIntakeState.Unavailable);
        if (Port is not { } port)
            return HandsState.Rejected;
        if (carry is not { HasCargo: true })
            return HandsState.EmptyHands;
        if ((carry.CarriedBarrel ?? carry.CarriedPack) is not { } pack)
            return HandsState.WrongCargo;
        (type, units) = (pack.CargoType, pack.Units);
        reason = port.EvaluateExportIntake(type, out var space);
        if (reason == ExportIntakeState.Ready && space < units)
            reason = ExportIntakeState.BatchFull;
        return reason == ExportIntakeState.Ready ? HandsState.Ready : HandsState.Rejected;
    }

    public override void Interact(PlayerInteraction player)
    {
        if (Port is not { } port || PlayerInteraction.FindCarry(player.Node) is not { } carry)
            return;
        if (Evaluate(carry, out var type, out var units, out _) != HandsState.Ready)
            Explain();
        else if (TryHandIn(carry, () => port.AddExportUnits(type, units) > 0, out var from))
            berth.Live?.NotifyUnitArrived(from);
        else
            Log.Warning($"[PortExportIntakePoint] Партия не приняла {type} ×{units} — возвращаю в руки", this);
    }

    protected override string BuildPrompt(Verdict shown) =>
        shown.Hands switch
        {
            HandsState.Ready => Loc.GetOr("port_berth_put_prompt", "Погрузить: {0}", PortBerthTexts.Name(shown.Carried)),
            HandsState.Rejected => PortBerthTexts.Reason(shown.Reason, shown.Carried),
            _ => PortBerthTexts.NeedHint(shown.Batch),
        };
}
