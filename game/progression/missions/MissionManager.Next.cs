using static Quarnby.MissionObjectiveType;

namespace Quarnby;

// What the player is led to next. It is settled here alone, so that card, maps, journal and guide agree whoever asks first.
public sealed partial class MissionManager
{
    /// <summary>Seconds after which money, goods and ways may have changed without a mission's knowing.</summary>
    private const float SettleInterval = 0.5f;

    /// <summary>For less nobody is sent elsewhere.</summary>
    private const long LeastWaitSeconds = 30;

    private readonly MissionHaul _haul = new(),
        _probe = new();
    private float _settleTimer;

    /// <summary>The tracked one goes on by itself.</summary>
    private bool _isUnderWay;

    /// <summary>Also when it has stayed the same: a time to look whether what is shown still holds.</summary>
    public Signal OnNextSettled { get; } = new();

    /// <summary>
    /// What the card names and the maps lead to: the tracked one, else one worth doing. None when all is done. While the tracked one
    /// can wait, it is what else is nearest to its reward. Whichever it is stays when it is done, until its reward is claimed.
    /// </summary>
    public MissionRuntime? NextMission { get; private set; }

    /// <summary>The work for port or city that brings it on, if there is any.</summary>
    public PortDeliveryTask.State NextAtPort { get; private set; }

    /// <summary>The next way for the goods that it takes.</summary>
    public HaulStep NextHaul { get; private set; }

    /// <summary>What to do for it now.</summary>
    public string NextText =>
        NextAtPort.stage != PortDeliveryTask.Stage.None ? PortDeliveryTask.BuildObjective(NextAtPort)
        : NextHaul.IsOnTheWay ? NextHaul.Text
        : MissionSteps.GetObstacleText(NextMission) is { } obstacle ? obstacle
        : MissionSteps.NextProject(NextMission) is >= 0 and var project ? MissionSteps.GetResearchText(project)
        : MissionSteps.IsRising(NextMission) ? Loc.Get("rig_purchase_state_building")
        : MissionSteps.TryGetCurrent(NextMission, out var now) && !now.isMain ? MissionSteps.GetText(NextMission, now)
        : Loc.Get(NextMission?.Data.objectiveText ?? "");

    /// <summary>It says something else than the mission's own objective.</summary>
    public bool IsNextOnTheWay =>
        NextAtPort.stage != PortDeliveryTask.Stage.None
        || NextHaul.IsOnTheWay
        || MissionSteps.GetObstacleText(NextMission) is not null
        || MissionSteps.NeedsOtherResearch(NextMission);

    /// <summary>What it is built of, as far as that isn't in the warehouse.</summary>
    public IReadOnlyList<ContractRequirement> NextMaterials => _haul.Materials;
    public string? NextMaterialsReason => _haul.MaterialsReason;

    /// <summary>What the player has aboard because he was sent for it, and where it belongs.</summary>
    public HaulStep Claim => _haul.Claim;

    /// <summary>For the tracked mission, which costs more than the player has.</summary>
    public bool IsSavingUp => TrackedMission is { } tracked && MissionSteps.IsTooDear(tracked);

    /// <summary>The daily ones pay too little to go before others.</summary>
    public bool CountsCityOrders => _allMissions.Exists(static mission => Counts(mission, CityOrdersTotal));

    /// <summary>The work for port or city that brings it on, if there is any.</summary>
    public static PortDeliveryTask.State FindWorkAtPort(MissionRuntime? mission) =>
        mission is not { Status: MissionStatus.Active }
            ? default
            : mission.Data.objectiveType switch
            {
                PortExportTripsTotal or PortExportTrip => PortDeliveryTask.GetExportState(),
                CityOrdersTotal or CityOrderComplete or ReachCityLevel when PortDeliveryTask.GetState() is { IsCityOrder: true } order =>
                    order,
                _ => default,
            };

    public static bool CountsContracts(MissionRuntime? mission) =>
        mission is { Status: MissionStatus.Active, Data.objectiveType: CompleteContract };

    /// <summary>
    /// Once a beat, and at once when the player has chosen something. Each call moves the remembered ways to goods, so nobody else does it.
    /// </summary>
    public void SettleNext()
    {
        _settleTimer = 0;
        Carrier.Look();
        PortDeliveryTask.Settle();
        ContractDeliveryTask.Settle();
        NextMission = ChooseNext();
        NextAtPort = FindWorkAtPort(NextMission);
        NextHaul = NextAtPort.stage != PortDeliveryTask.Stage.None ? NextAtPort.haul : _haul.NextFor(NextMission);
        HudTaskFocus.Settle(this, MissionPlaces.Next);
        OnNextSettled.Raise();
    }

    /// <summary>In the next frame: what has changed may not be done changing.</summary>
    private void SettleSoon() => _settleTimer = SettleInterval;

    private MissionRuntime? ChooseNext()
    {
        if (NextMission is { Status: MissionStatus.Completed })
            return NextMission;
        var canWait = TrackedMission is not { } tracked || CanWait(tracked);
        if (FindFleeting() is { } fleeting)
            return fleeting;
        if (canWait)
            KeepErrand(_errand.Mission is { } known && IsWorthDoing(known) ? known : FindErrand());
        else if (!IsOnErrand)
            _errand = default;
        // Even what lacks room or goods tells more than nothing.
        return _errand.Mission ?? TrackedMission ?? _allMissions.Find(IsOpenToDo);
    }

    /// <summary>The player has asked for the tracked one, or the first day's guide leads him.</summary>
    private bool TrackedGoesFirst =>
        HudTaskFocus.Pin == HudTaskFocus.PinSource.Mission || FtueMissionGuide.IsFtueMission(TrackedMission?.Data.missionId);

    /// <summary>It goes before what can be done at any time, unless he has loaded for that.</summary>
    private MissionRuntime? FindFleeting() =>
        TrackedGoesFirst || TrackedMission is { Status: MissionStatus.Completed } || Claim.What != HaulStep.Kind.None
            ? null
            : _allMissions.Find(static mission => IsToFollow(mission) && MissionSteps.IsFleeting(mission));

    /// <summary>Not if the player has asked for it, until he has done what there was to do.</summary>
    private bool CanWait(MissionRuntime tracked)
    {
        var wasUnderWay = _isUnderWay;
        // What was in its way is aboard, and has to be brought home first.
        var isCleared = !(_haul.IsClearing && NextMission == tracked);
        _isUnderWay =
            isCleared && MissionSteps.SecondsToWait(tracked) is >= 0 and var left && (wasUnderWay || left is 0 or >= LeastWaitSeconds);
        if (_isUnderWay && !wasUnderWay)
            HudTaskFocus.UnpinMission();
        return HudTaskFocus.Pin != HudTaskFocus.PinSource.Mission && (_isUnderWay || MissionSteps.IsBarred(tracked) || LacksWay(tracked));
    }

    /// <summary>The list begins with the spine, which goes on in its order, unless that is what can wait.</summary>
    private MissionRuntime? FindErrand() =>
        (TrackedMission is null ? _allMissions.Find(mission => IsWorthDoing(mission) && IsOfSpine(mission)) : null)
        ?? _allMissions
            .Where(IsWorthDoing)
            .MinBy(static mission => (!mission.Data.isStoryMission, MissionSteps.MinutesOfWork(mission), -mission.Progress01));

    private bool IsWorthDoing(MissionRuntime mission) => IsOpenToDo(mission) && !LacksWay(mission);

    private bool IsOpenToDo(MissionRuntime mission) =>
        IsToFollow(mission)
        && !MissionSteps.OnlyTakesTime(mission)
        && !MissionSteps.IsBarred(mission)
        && !(IsSavingUp && KeepsFromTracked(mission));

    /// <summary>The goods that it takes are neither to be had nor to be made now.</summary>
    private bool LacksWay(MissionRuntime mission)
    {
        _probe.Forget();
        return _probe.NextFor(mission).CanWait || FindWorkAtPort(mission).haul.CanWait;
    }

    /// <summary>By its price, or because a claim on the spine leads on from there.</summary>
    private bool KeepsFromTracked(MissionRuntime mission) =>
        MissionSteps.PriceOfNext(mission) > 0 || (IsOfSpine(mission) && IsOfSpine(TrackedMission!));
}
