namespace Quarnby;

/// <summary>
/// Lets the maps lead to the task that the HUD card shows. A marker that somebody else has set stays until the player comes
/// there, that task's place changes, or he asks for his mission again.
/// </summary>
public sealed class MapMissionIntegration : Component
{
    /// <summary>Metres, so that a road past the place is near enough.</summary>
    private const float ReachedWithin = 20;

    public MinimapUI? minimapUI;
    public bool onlyAfterFtue = true;

    private readonly MissionPlaces _places = new();
    private bool _hearsMissions,
        _hearsPort,
        _hearsContracts;
    private Node? _currentTarget;

    private bool IsAtForeignMarker =>
        minimapUI.Live?.GetDynamicMarkerTarget() is { } marked
        && marked != _currentTarget
        && MapManager.Instance?.PlayerTransform is { } player
        && Maths.FlatDistance(player.Position, marked.Position) < ReachedWithin;

    protected override void Frame()
    {
        HearMissions();
        HearPort();
        HearContracts();
        if (IsAtForeignMarker)
            ResolveNavigation();
    }

    protected override void Deactivated() => _hearsMissions = _hearsPort = _hearsContracts = false;

    private void HearMissions()
    {
        if (_hearsMissions || MissionManager.Instance is null)
            return;
        _hearsMissions = true;
        WhileActive.Listen(MissionManager.Instance.OnNextSettled, ResolveNavigation);
        WhileActive.Listen(MissionManager.Instance.OnTrackedMissionChanged, FollowMission);
        ResolveNavigation();
    }

    private void HearPort()
    {
        if (_hearsPort || PortTradeManager.Instance is null)
            return;
        _hearsPort = true;
        WhileActive.Listen(PortTradeManager.Instance.OnStateChanged, ResolveNavigation);
    }

    private void HearContracts()
    {
        if (_hearsContracts || ContractManager.Instance is null)
            return;
        _hearsContracts = true;
        WhileActive.Listen(ContractManager.Instance.OnTrackedChanged, FollowContract);
    }

    private void FollowMission(MissionRuntime? tracked)
    {
        if (HudTaskFocus.Pin == HudTaskFocus.PinSource.Mission && _places.Next is not null)
            _currentTarget = null;
        ResolveNavigation();
    }

    private void FollowContract(string trackedId) => ResolveNavigation();

    private void ResolveNavigation()
    {
        if ((minimapUI = minimapUI.Live ?? MinimapUI.Instance) is not { } minimap)
            return;
        if (onlyAfterFtue && FtueTargetMarker.Instance?.GetCurrentTarget() is not null)
        {
            // The guide has the marker now, so it must be set anew afterwards.
            _currentTarget = null;
            return;
        }
        if (IsAtForeignMarker)
            minimap.ClearDynamicMarker();
        // Taken off by somebody else, as with an abandoned contract: the task that is left gets it back.
        if (minimap.GetDynamicMarkerTarget() is null)
            _currentTarget = null;
        var target = PlaceOfDelivery() ?? PlaceOfGoal();
        if (target != _currentTarget)
            minimap.SetDynamicMarker(_currentTarget = target);
    }

    private Node? PlaceOfGoal() =>
        MissionManager.Instance?.NextMission is not null ? _places.Next
        : LeaderboardManager.Instance?.GetNextLeague() is null && ContractManager.Instance is { HasOfferToTake: true }
            ? NearestPlace.CustomerWithOffer()?.Node
        : null;

    private static Node? PlaceOfDelivery() =>
        HudTaskFocus.ResolveActive(out var port, out var contract) switch
        {
            HudTaskKind.Contract => ContractDeliveryTask.GetTarget(contract),
            HudTaskKind.Port => PortDeliveryTask.GetTarget(port) ?? (LacksOrders(port) ? NearestPlace.CustomerWithOffer()?.Node : null),
            _ => null,
        };

    private static bool LacksOrders(in PortDeliveryTask.State port) =>
        port is { stage: PortDeliveryTask.Stage.OrderNeeded, orderState: PortTradeManager.ImportOrderState.NoOrders };
}
