/*
 * Switches which product the hub has selected and shows the current choice in its prompt. Shown
 * drives both icon and text, and Interact leaves the choosing to the hub.
 */
namespace Quarnby;

/// <summary>The lever that chooses what the hose gives to an empty tank.</summary>
public sealed class RefineryHubSelector : RefineryPoint<ResourceType?>
{
    public RefineryProductHub? hub;

    public override bool IsAvailable => hub.Live is not null;
    public override InteractionIcon PromptIcon => Shown is null ? InteractionIcon.Blocked : IconOr(InteractionIcon.Transfer);

    /// <summary>
    /// Null stands for both a missing hub and one without product, and then the lever looks
    /// blocked.
    /// </summary>
    protected override ResourceType? Shown => hub.Live is { HasAnyProduct: true } tank ? tank.SelectedProduct : null;

    protected override void Created() => hub ??= Node.GetInParents<RefineryProductHub>();

    public override void Interact(PlayerInteraction player)
    {
        // A missing hub gives null, which ends in Explain just like a refused change.
        if (hub.Live?.CycleSelected() == true)
            GameSfx.Play3D("refinery_valve", Node.Position, 0.8f, 4, 30, 0.1f);
        else
            Explain();
    }

    protected override string BuildPrompt(ResourceType? shown) =>
        shown is { } product
            ? Loc.GetOr("refinery_hub_select_prompt", "Шланг: {0} → сменить", ResourceWarehouse.NameOf(product))
            : Loc.GetOr("refinery_hub_empty", "Цистерна пуста");
}
