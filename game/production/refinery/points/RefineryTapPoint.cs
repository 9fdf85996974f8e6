/*
 * Lets the player fill a pack of one product straight into the hands. Availability and prompt
 * follow the refinery's stock of the line and whether the local player's hands are busy. Interact
 * checks line, carrier and cargo in turn before it asks the refinery to fill a pack.
 */
namespace Quarnby;

/// <summary>Fills one pack of a line's product into empty hands.</summary>
public sealed class RefineryTapPoint : RefineryPoint<bool>
{
    private static readonly Vector3 Spout = new(0, 0.5f, 0);

    public RefineryController? refinery;
    public ResourceType product = ResourceType.Gasoline;

    public RefineryLine? Line => refinery.Live?.GetLine(product);
    public override bool IsAvailable => refinery.Live is { } plant && plant.HasProductToTake(Line);
    public override InteractionSlot Slot => InteractionSlot.Item;
    /// <summary>
    /// With busy hands the tap only explains itself, so it takes the priority of a hint.
    /// </summary>
    public override int FocusPriority => LocalHandsBusy ? HintPriority : 0;
    public override InteractionIcon PromptIcon => LocalHandsBusy ? InteractionIcon.Blocked : IconOr(InteractionIcon.TakeBarrel);

    protected override bool Shown => LocalHandsBusy;

    protected override void Created() => refinery ??= this.FindOwner<RefineryController>("кран не работает");

    public override void Interact(PlayerInteraction player)
    {
        if (Line is not { } line)
            return;
        if (player.Carry is not { } hands)
            Log.Warning("[RefineryTapPoint] На игроке нет PlayerCarry — налить бочку невозможно.", this);
        else if (hands.HasCargo)
            Explain();
        else if (!refinery!.TryTapToHands(line, hands, Node.Position + Spout) && line.PadPackCount > 0)
            HudHintToastUI.Instance?.Show(Loc.GetOr("refinery_tap_on_pad", "Всё уже разлито — бочки стоят на площадке"));
    }

    protected override string BuildPrompt(bool areHandsBusy) =>
        areHandsBusy
            ? Loc.GetOr("trunk_hands_busy", "Руки заняты")
            : Loc.GetOr("refinery_tap_prompt", "Налить бочку: {0}", ResourceWarehouse.NameOf(product));
}
