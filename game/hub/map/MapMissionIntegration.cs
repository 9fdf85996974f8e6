namespace Quarnby;

/// <summary>
/// Lets the maps lead to the task that the HUD card shows. Where the player wants to go himself they lead until he is there, takes
/// that off, or asks for a mission or a contract.
/// </summary>
public sealed class MapMissionIntegration : Component
{
    /// <summary>Metres, so that a road past the place is near enough.</summary>
    private const float ReachedWithin = 20;

    public MinimapUI? minimapUI;
    public bool onlyAfterFtue = true;

    private bool _hearsMissions,
        _hearsContracts;

    private bool IsAtPlayersGoal =>
        minimapUI.Live is { IsPlayersGoal: true } minimap
        && minimap.GetDynamicMarkerTarget() is { } goal
        && MapManager.Instance?.PlayerTransform is { } player
        && (
            goal.Get<GameTrailer>() is { } trailer
                ? TrailerManager.Instance?.CanBeFetchedNow(trailer) != true
                : Maths.FlatDistance(player.Position, goal.Position) < ReachedWithin
        );

    protected override void Frame()
    {
        HearMissions();
        HearContracts();
        if (IsAtPlayersGoal)
            LeadToTask();
    }

    protected override void Deactivated() => _hearsMissions = _hearsContracts = false;

    private void HearMissions()
    {
        if (_hearsMissions || MissionManager.Instance is null)
            return;
        _hearsMissions = true;
        WhileActive.Listen(MissionManager.Instance.OnNextSettled, ResolveNavigation);
        WhileActive.Listen(MissionManager.Instance.OnTrackedMissionChanged, FollowMission);
        ResolveNavigation();
    }

    private void HearContracts()
    {
        if (_hearsContracts || ContractManager.Instance is null)
            return;
        _hearsContracts = true;
        WhileActive.Listen(ContractManager.Instance.OnTrackedChanged, FollowContract);
    }

    /// <summary>After a reward the next one is tracked by itself, which the player hasn't asked for.</summary>
    private void FollowMission(MissionRuntime? tracked)
    {
        if (HudTaskFocus.Pin == HudTaskFocus.PinSource.Mission)
            LeadToTask();
        else
            ResolveNavigation();
    }

    private void FollowContract(string trackedId)
    {
        if (trackedId.Length > 0)
            LeadToTask();
    }

    private void LeadToTask()
    {
        minimapUI.Live?.ClearDynamicMarker();
        ResolveNavigation();
    }

    private void ResolveNavigation()
    {
        if ((minimapUI = minimapUI.Live ?? MinimapUI.Instance) is not { IsPlayersGoal: false } minimap)
            return;
        // A hint may show its marker for a while, and leads nobody.
        if (onlyAfterFtue && FtueGates.IsTutorialRunning && FtueTargetMarker.Instance?.GetCurrentTarget() is not null)
            return;
        if (HudTaskFocus.Now.Target.Live is var target && target != minimap.GetDynamicMarkerTarget())
            minimap.LeadToTask(target);
    }
}
