namespace Quarnby;

/// <summary>The counter before the city hall, which opens its window.</summary>
public sealed class CityHallTerminal : Interactable
{
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.OpenCity);
    public override string PromptText => Loc.GetOr("city_prompt", "Город");

    public override void Interact(PlayerInteraction player) => CityUI.Open();
}
