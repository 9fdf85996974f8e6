namespace Quarnby;

public sealed class CasinoEntranceInteractable : Interactable
{
    public CasinoZone? zone;

    public override string PromptText => Loc.GetOr("casino_prompt_enter", "Войти в казино");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.OpenBuilding);
    public override bool IsAvailable => ApartmentInteriorLoader.Instance is null or { IsBusy: false, IsInside: false };

    public override void Interact(PlayerInteraction player)
    {
        if ((zone ??= Node.GetInParents<CasinoZone>()) is { } casino)
            casino.Enter();
        else
            Log.Warning("[CasinoEntrance] Нет CasinoZone в родителях.", this);
    }
}
