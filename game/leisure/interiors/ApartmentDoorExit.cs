/*
 * Lets the player leave an interior through ApartmentInteriorLoader, and offers itself only while
 * he is inside and no passage is running, so it is not available again during the fade.
 */
namespace Quarnby;

/// <summary>The door by which an interior is left.</summary>
public sealed class ApartmentDoorExit : Interactable
{
    public string promptKey = "apt_prompt_exit";

    public override string PromptText => Loc.GetOr(promptKey, "Выйти на улицу");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.OpenBuilding);
    public override bool IsAvailable => ApartmentInteriorLoader.Instance is { IsInside: true, IsBusy: false };

    public override void Interact(PlayerInteraction player) => ApartmentInteriorLoader.Instance?.Exit();
}
