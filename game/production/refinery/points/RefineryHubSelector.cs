namespace Quarnby;

/// <summary>The lever that chooses what the hose gives to an empty tank.</summary>
public sealed class RefineryHubSelector : RefineryPoint
{
    public RefineryProductHub? hub;

    public override bool IsAvailable => hub.Live is not null;
    public override InteractionIcon PromptIcon => HasProduct ? IconOr(InteractionIcon.Transfer) : InteractionIcon.Blocked;

    protected override int PromptSignature => HasProduct ? (int)hub!.SelectedProduct : -1;

    private bool HasProduct => hub.Live is { HasAnyProduct: true };

    protected override void Created() => hub ??= Node.GetInParents<RefineryProductHub>();

    public override void Interact(PlayerInteraction player)
    {
        if (hub.Live?.CycleSelected() == true)
            GameSfx.Play3D("refinery_valve", Node.Position, 0.8f, 4, 30, 0.1f);
        else
            Explain();
    }

    protected override string BuildPrompt() =>
        HasProduct
            ? Loc.GetOr("refinery_hub_select_prompt", "Шланг: {0} → сменить", ResourceWarehouse.NameOf(hub!.SelectedProduct))
            : Loc.GetOr("refinery_hub_empty", "Цистерна пуста");
}
