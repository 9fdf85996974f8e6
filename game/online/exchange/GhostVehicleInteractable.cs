namespace Quarnby;

/// <summary>What the player can do at another player's vehicle: give what the hands hold, or offer the load of an own one.</summary>
public sealed class GhostVehicleInteractable : Interactable, IItemSlotAction
{
    public enum Action
    {
        None = 0,
        GiveBarrel = 1,
        GivePack = 2,
        Transfer = 3,
        Sit = 4,
    }

    private const float MaxInteractSpeed = 3;
    private const float TriggerRadius = 3.2f;

    private RemoteAvatarView? _view;
    private bool _parkedMode;

    public override bool IsAvailable => Resolve() is Action.Transfer or Action.Sit;

    public override string PromptText =>
        Resolve() switch
        {
            Action.Transfer => Loc.GetOr("mp_transfer_prompt", "Перегрузить: {0}", Nick),
            Action.GivePack => Loc.GetOr(
                "mp_give_pack",
                "Положить {1}: {0}",
                Nick,
                ResourceWarehouse.NameOf(LocalCarry!.CarriedPack!.CargoType)
            ),
            Action.GiveBarrel => Loc.GetOr("mp_give_barrel", "Положить бочку: {0}", Nick),
            Action.Sit => Loc.GetOr("mp_ride_sit", "Сесть к {0}", Nick),
            _ => "",
        };

    public override InteractionIcon PromptIcon =>
        Resolve() switch
        {
            Action.GiveBarrel or Action.GivePack => InteractionIcon.Give,
            Action.Transfer => InteractionIcon.Transfer,
            _ => InteractionIcon.Sit,
        };

    public string ItemPromptText => PromptText;
    public InteractionIcon ItemPromptIcon => InteractionIcon.Give;

    private string Nick => MultiplayerConnector.SanitizeNick(_view.Live?.OwnerNickname);

    public static GhostVehicleInteractable? Attach(RemoteAvatarView? view, Node? parent, bool parkedMode)
    {
        if (view.Live is null || parent.Live is not { } vehicle)
            return null;
        var point = new Node(parkedMode ? "GhostParkedInteract" : "GhostInteract", vehicle)
        {
            Layer = Layers.IgnoreRaycast,
            LocalPosition = Vector3.UnitY,
        };
        point.Add<SphereCollider>(static sphere => (sphere.Radius, sphere.IsTrigger) = (TriggerRadius, true));
        return point.Add<GhostVehicleInteractable>(one => (one._view, one._parkedMode) = (view, parkedMode));
    }

    public static bool IsGive(Action action) => action is Action.GiveBarrel or Action.GivePack;

    public bool HasItemAction(PlayerCarry? carry) => IsGive(Resolve());

    public void ItemInteract(PlayerInteraction player)
    {
        if (IsGive(Resolve()))
            Interact(player);
    }

    public override void Interact(PlayerInteraction player)
    {
        if (_view.Live is not { } view)
            return;
        switch (Resolve())
        {
            case Action.GiveBarrel:
                MultiplayerConnector.Instance?.RequestGiveBarrel(view.OwnerActorNumber, Nick);
                break;
            case Action.GivePack:
                CargoTransferManager.Instance?.RequestGivePack(view.OwnerActorNumber, Nick);
                break;
            case Action.Transfer:
                CargoTransferPanelUI.Open(view.OwnerActorNumber, Nick, FindOwnLoad());
                break;
            case Action.Sit:
                PassengerRideController.TryBoard(view);
                break;
        }
    }

    private Action Resolve()
    {
        if (_view.Live is not { } view || MultiplayerConnector.Instance is not { IsOnline: true } connector || !IsReachable(view))
            return Action.None;
        var transfers = CargoTransferManager.Instance;
        return LocalCarry switch
        {
            { HasBarrel: true } => connector.HasPendingGive ? Action.None : Action.GiveBarrel,
            { HasPack: true } => transfers is { HasPendingGive: false } ? Action.GivePack : Action.None,
            { HasCargo: true } => Action.None,
            _ when transfers is { HasPendingTransfer: false } && FindOwnLoad() is not null => Action.Transfer,
            _ => PassengerRideController.FeatureEnabled && !_parkedMode ? Action.Sit : Action.None,
        };
    }

    private bool IsReachable(RemoteAvatarView view) =>
        _parkedMode ? view.HasParkedVisible : view.IsDrivingVisible && view.NetSpeed <= MaxInteractSpeed;

    private VehicleCargo? FindOwnLoad() =>
        CargoTransferManager.Instance?.FindOwnCargoNear(Node.Position, CargoTransferManager.TransferRadius, requirePacks: true);
}
