/*
 * Pours a carried pack into the hub's section for its product, all of it or nothing. Evaluate
 * alone decides whether that can be done; the prompt, the icon and the focus read it through
 * Shown, and Interact asks it again before it takes the pack.
 */
namespace Quarnby;

/// <summary>The funnel of the hub, which takes one whole pack at a time.</summary>
public sealed class RefineryHubPourPoint : RefineryPoint<(RefineryHubPourPoint.State State, ResourceType Product)>
{
    public enum State
    {
        Empty = 0,
        Wrong = 1,
        Full = 2,
        Ready = 3,
    }

    public RefineryProductHub? hub;
    public bool showHintWhenHandsEmpty = true;

    public override bool IsAvailable => hub.Live is not null && (showHintWhenHandsEmpty || LocalHandsBusy);
    public override InteractionSlot Slot => InteractionSlot.Item;
    public override int FocusPriority => IsReady ? 0 : HintPriority;
    public override InteractionIcon PromptIcon => IsReady ? IconOr(InteractionIcon.PutPack) : InteractionIcon.Blocked;

    protected override (State State, ResourceType Product) Shown => (Evaluate(LocalCarry, out var product, out _), product);

    private bool IsReady => Shown.State == State.Ready;

    protected override void Created() => hub ??= this.FindOwner<RefineryProductHub>("перелив не работает");

    /// <summary>
    /// The tests run from hands to space: no cargo is Empty; cargo that is no pack, or has no
    /// section, is Wrong; too little room is Full. A pack of 10 fits into exactly 10 free units.
    /// Without a pack the outputs are only placeholders, Gasoline and 0.
    /// </summary>
    public State Evaluate(PlayerCarry? carry, out ResourceType product, out int units)
    {
        var pack = carry.Live?.CarriedPack;
        product = pack?.CargoType ?? ResourceType.Gasoline;
        units = pack?.Units ?? 0;
        return carry.Live is not { HasCargo: true } ? State.Empty
            : pack is null || hub.Live is not { } tank || !tank.HasSection(product) ? State.Wrong
            : tank.GetFreeSpace(product) < units ? State.Full
            : State.Ready;
    }

    public override void Interact(PlayerInteraction player)
    {
        if (Evaluate(player.Carry, out var product, out var units) != State.Ready)
        {
            Explain();
            return;
        }
        // Ready has proved that the carry, the pack and the hub exist. The haul claim is made on
        // the pack, so it must precede Destroy.
        var pack = player.Carry!.TakeCarriedPack()!;
        var isFirstDelivery = pack.TryClaimHaulExp(HaulExpStage.Deliver);
        pack.Node.Destroy();
        hub!.Add(product, units);
        GameSfx.Play3D("refinery_intake", Node.Position, 1, 4, 30, 0.1f);
        if (isFirstDelivery)
            PlayerLevelSystem.Instance?.AddExp(1, ProfessionType.Oil);
    }

    /// <summary>
    /// Empty and Wrong share the last text, which says what belongs here.
    /// </summary>
    protected override string BuildPrompt((State State, ResourceType Product) shown) =>
        shown.State switch
        {
            State.Ready => Loc.GetOr("refinery_hub_pour_prompt", "Перелить в цистерну: {0}", ResourceWarehouse.NameOf(shown.Product)),
            State.Full => Loc.GetOr("refinery_hub_pour_full_prompt", "Секция полна: {0}", ResourceWarehouse.NameOf(shown.Product)),
            _ => Loc.GetOr("refinery_hub_pour_need_prompt", "Сюда переливают продукты НПЗ"),
        };
}
