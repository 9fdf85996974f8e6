namespace Quarnby;

/// <summary>
/// How many rigs the player may own. A league that was reached once counts forever; rigs that are being built count already.
/// </summary>
public sealed class OilRigLimitManager : Manager<OilRigLimitManager>
{
    // For leagues whose own description gives no number.
    public int maxRigsGarageStartups = 2,
        maxRigsRegionalPlayers = 5,
        maxRigsQuarnbyes = 15;

    /// <summary>The count and the limit.</summary>
    public Signal<int, int> OnRigCountChanged { get; } = new();
    public Signal<int> OnMaxRigsChanged { get; } = new();

    public int CurrentRigCount { get; private set; }
    public int MaxRigCount { get; private set; }
    public int FreeSlots => Math.Max(0, MaxRigCount - CurrentRigCount);

    /// <summary>The highest league so far.</summary>
    public LeagueType PeakLeague { get; private set; }

    protected override void Started()
    {
        Listen(LeaderboardManager.Instance?.OnLeagueChanged, LeagueChanged);
        Listen(DrillingSiteController.OnRigBuilt, RigBuilt);
        Listen(StaffManager.Instance?.OnStaffHired, StaffHired);
        Listen(StaffManager.Instance?.OnStaffFired, StaffFired);
        RefreshMaxRigs();
        RefreshRigCount();
    }

    public bool CanBuildNewRig() => CurrentRigCount < MaxRigCount;

    public void RefreshMaxRigs()
    {
        var most = LimitIn(GetLimitLeague());
        if (most == MaxRigCount)
            return;
        MaxRigCount = most;
        OnMaxRigsChanged.Raise(most);
        OnRigCountChanged.Raise(CurrentRigCount, most);
    }

    public void RefreshRigCount()
    {
        var count = OilRigController.All.Count + DrillingSiteController.All.Count(static site => site.State == DrillingSiteState.Building);
        if (count == CurrentRigCount)
            return;
        CurrentRigCount = count;
        OnRigCountChanged.Raise(count, MaxRigCount);
    }

    public LeagueType GetLimitLeague()
    {
        var now = LeaderboardManager.Instance?.PlayerLeague ?? LeagueType.GarageStartups;
        return now > PeakLeague ? now : PeakLeague;
    }

    public int GetBaseMaxRigsByLeague(LeagueType league)
    {
        if (LeaderboardManager.Instance?.GetLeagueInfo(league) is { maxOilRigs: > 0 and var own })
            return own;
        return league switch
        {
            LeagueType.Quarnbyes => maxRigsQuarnbyes,
            LeagueType.RegionalPlayers => maxRigsRegionalPlayers,
            _ => maxRigsGarageStartups,
        };
    }

    public int GetLandmanBonusSlots() => StaffManager.Instance?.GetExtraRigSlots() ?? 0;

    public int GetMaxRigsByLeague(LeagueType league) => GetBaseMaxRigsByLeague(league) + GetLandmanBonusSlots();

    /// <summary>All that the player might own in that league, with his landmen and talents of now.</summary>
    public int LimitIn(LeagueType league) =>
        GetMaxRigsByLeague(league) + GameBalanceConfig.Instance.extraRigSlotsForAll + TalentManager.ExtraRigSlots;

    public int GetPeakLeagueForSave() => (int)PeakLeague;

    public void LoadFromSave(int savedPeakLeague)
    {
        PeakLeague = (LeagueType)Math.Clamp(savedPeakLeague, 0, (int)LeagueType.Quarnbyes);
        RefreshMaxRigs();
        // Sites may still be bringing their rigs into the world.
        Run(CountSoon());
    }

    private IEnumerator<Wait> CountSoon()
    {
        yield return Wait.Frames(2);
        RefreshRigCount();
    }

    private void LeagueChanged(LeagueType old, LeagueType now)
    {
        if (now > PeakLeague)
            PeakLeague = now;
        RefreshMaxRigs();
    }

    private void RigBuilt(DrillingSiteController site, OilRigController rig) => RefreshRigCount();

    private void StaffHired(StaffData employee) => StaffChanged(employee);

    private void StaffFired(StaffData employee, bool unpaid) => StaffChanged(employee);

    private void StaffChanged(StaffData employee)
    {
        if (employee is { staffType: StaffType.Landman, landmanBonusType: LandmanBonusType.ExtraRigSlots })
            RefreshMaxRigs();
    }
}
