namespace Quarnby;

/// <summary>Takes an import in the player's hands back onto the pier.</summary>
public sealed class PortImportReturnPoint : PierPoint<TradeGoodData?>
{
    public PortImportBerth? berth;

    public override bool IsAvailable => Port is not null && LocalHandsBusy;
    public override InteractionSlot Slot => InteractionSlot.Item;
    public override int FocusPriority => Shown is null ? HintPriority : 0;
    public override InteractionIcon PromptIcon => Shown is null ? InteractionIcon.Blocked : IconOr(InteractionIcon.PutPack);

    protected override TradeGoodData? Shown => Port?.ResolveCarriedImport(out _);

    protected override void Created() => berth ??= Node.GetInParents<PortImportBerth>();

    public override void Interact(PlayerInteraction player)
    {
        if (Port is not { } port || PlayerInteraction.FindCarry(player.Node) is not { } carry)
            return;
        if (port.ResolveCarriedImport(out var units) is not { } good)
            Explain();
        else if (TryHandIn(carry, () => port.ReturnImportUnits(good.goodId, units) > 0, out var from))
            berth.Live?.Pad?.QueueIncoming(from);
    }

    protected override string BuildPrompt(TradeGoodData? shown) =>
        shown is null
            ? Loc.GetOr("port_import_put_wrong", "Сюда кладут только товары для города")
            : Loc.GetOr("port_import_put_prompt", "Положить на причал: {0}", shown.LocalizedName);
}
