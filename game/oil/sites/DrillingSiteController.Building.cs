/*
 * Runs the timed work of a site and puts up the rig at its end. Survey and build share one timer:
 * BeginProcessing starts it, Frame calls Advance while IsProcessing holds, and State alone tells
 * which of the two is running and so which completion follows. A build goes from LandOwned through
 * TryStartBuild to Building, then through CompleteBuild to Built, where SpawnOilRig copies the
 * prefab. Loading a save enters the same path midway by setting the timer and the flag itself.
 */
namespace Quarnby;

// What takes its time, and the rig that comes out of it.
public sealed partial class DrillingSiteController
{
    private const float CompleteVolume = 0.5f;

    /// <summary>Over the site, while something goes on there.</summary>
    public Node? progressBarObject;
    public Image? progressFillImage;
    public Label? progressTimeText;

    /// <summary>
    /// Seconds since the survey or build began; back to 0 at its start and at its end.
    /// </summary>
    private float _progressTimer;
    /// <summary>
    /// State and whole second of the label's last text, so that it is written only when one of them
    /// changes.
    /// </summary>
    private Shown<(DrillingSiteState, int)> _shownTime;

    /// <summary>A survey or a build is going on.</summary>
    public bool IsProcessing { get; private set; }

    /// <summary>
    /// With site data at least 1 second, however small the talent's factor: 120 seconds at 0.5 give
    /// 60.
    /// </summary>
    public float EffectiveBuildDuration => siteData is null ? 0 : Math.Max(1, siteData.buildDuration * TalentManager.RigBuildTimeMult);
    public float RemainingSeconds => IsProcessing ? Math.Max(0, Duration - _progressTimer) : 0;
    /// <summary>
    /// Running work with a Duration of 0 counts as complete, which also avoids a division by zero.
    /// </summary>
    public float CurrentProgress =>
        !IsProcessing ? 0
        : Duration > 0 ? Maths.Clamp01(_progressTimer / Duration)
        : 1;

    public string OperationName =>
        Loc.Get(
            State switch
            {
                DrillingSiteState.Building => "rig_purchase_building",
                DrillingSiteState.Empty => "rig_purchase_scouting",
                _ => "rig_purchase_process",
            }
        );

    /// <summary>
    /// Follows State: survey time while Empty, build time in any other state.
    /// </summary>
    private float Duration => State == DrillingSiteState.Empty ? siteData?.scoutDuration ?? 0 : EffectiveBuildDuration;

    public static int GetRigCounter() => s_rigCounter;

    /// <summary>
    /// The next new rig gets this value plus 1, so a value below a number already given out would
    /// repeat an id.
    /// </summary>
    public static void SetRigCounter(int value) => s_rigCounter = Math.Max(0, value);

    public string GetOperationName() => OperationName;

    public Vector3 GetChosenSpawnPosition() => (rigSpawnPoint.Live ?? Node).Position;

    public Quaternion GetChosenSpawnRotation() => (rigSpawnPoint.Live ?? Node).Rotation;

    public bool CanBuildRig() =>
        State == DrillingSiteState.LandOwned
        && !IsProcessing
        && siteData?.oilRigPrefab is not null
        && HasRoomForRig
        && CanPay(EffectiveBuildCost);

    /// <summary>Why building can't begin, as the player reads it; null when it can.</summary>
    public string? GetBuildBlockReason()
    {
        // The first obstacle that applies is the one told, in the order of land, running work, rig
        // limit and money.
        if (State != DrillingSiteState.LandOwned)
            return Loc.Get("rig_purchase_buy_land_first");
        if (IsProcessing)
            return Loc.Get("rig_purchase_building_in_progress");
        // HasRoomForRig is true without a limit manager, so Instance can't be null inside this
        // branch.
        if (!HasRoomForRig)
            return Loc.Get(
                "rig_purchase_limit_warning",
                OilRigLimitManager.Instance!.CurrentRigCount,
                OilRigLimitManager.Instance.MaxRigCount
            );
        return CanPay(EffectiveBuildCost) ? null : Loc.Get("rig_purchase_not_enough_money");
    }

    public bool TryStartBuild()
    {
        if (siteData is { oilRigPrefab: null })
            LogMissingRig();
        // CanBuildRig has found a wallet through CanPay, so Instance isn't null. Nothing has
        // changed yet if the payment fails.
        if (!CanBuildRig() || !PlayerWallet.Instance!.TrySpendMoney(EffectiveBuildCost))
            return false;
        State = DrillingSiteState.Building;
        BeginProcessing();
        UpdateVisuals();
        // It takes its place among the rigs at once: several builds would else pass the limit together.
        OilRigLimitManager.Instance?.RefreshRigCount();
        Play(buildStartSound);
        OnBuildStarted.Raise(this);
        OnProcessingStarted.Raise(this);
        GrantExp(BuildStartExp);
        return true;
    }

    private void Advance()
    {
        _progressTimer += Time.Delta;
        progressFillImage.Live?.FillAmount = CurrentProgress;
        ShowRemainingTime();
        if (_progressTimer < Duration)
            return;
        if (State == DrillingSiteState.Building)
            CompleteBuild();
        else
            CompleteScout();
    }

    private void CompleteBuild()
    {
        // Timer and State are settled before the signals below, so their listeners find the work
        // ended and the site Built.
        EndProcessing();
        State = DrillingSiteState.Built;
        UpdateVisuals();
        SpawnOilRig(null);
        Play(buildCompleteSound, CompleteVolume);
        CompanyManager.Instance?.AddAssetValue(siteData?.assetValue ?? 0);
        CompanyManager.Instance?.AddRig();
        OilRigLimitManager.Instance?.RefreshRigCount();
        LeaderboardManager.Instance?.RecalculatePlayerNetWorth();
        GrantExp(BuildExp);
        // Without a prefab, or without an OilRigController on it, there is no rig to announce,
        // though the site counts as Built.
        if (SpawnedRig is { } rig)
            OnRigBuilt.Raise(this, rig);
        OnProcessingCompleted.Raise(this);
    }

    /// <param name="restoreRigId">Of a rig that stood here before; a new one gets the next number.</param>
    private void SpawnOilRig(string? restoreRigId)
    {
        if (siteData?.oilRigPrefab is not { } template)
        {
            LogMissingRig();
            return;
        }
        var node = template.Copy(position: GetChosenSpawnPosition(), rotation: GetChosenSpawnRotation(), scene: Node.Scene);
        SpawnedRig = node.Get<OilRigController>();
        // Needs ScoutedOilPotential to be set already. A potential of 50 in a range of 40 to 60
        // lies at 0.5, which between 0.8 and 1.4 gives a multiplier of 1.1.
        SpawnedRig?.ApplyDepositMultiplier(siteData.GetDepositMultiplier(ScoutedOilPotential));
        if (node.Get<OilRigIdentity>() is not { } identity)
        {
            Log.Warning("[DrillingSiteController] Префаб не имеет OilRigIdentity!", this);
            return;
        }
        // Only a new rig raises the counter, the first after a reset being Rig_Built_1; a restored
        // id leaves it as it is.
        var id = string.IsNullOrEmpty(restoreRigId) ? $"Rig_Built_{++s_rigCounter}" : restoreRigId;
        identity.SetRigId(id);
        node.Name = id;
        OilRigController.SortByAge();
    }

    private void BeginProcessing()
    {
        (_progressTimer, IsProcessing) = (0, true);
        ShowProgressBar(true);
    }

    private void EndProcessing()
    {
        (_progressTimer, IsProcessing) = (0, false);
        ShowProgressBar(false);
    }

    private void ShowProgressBar(bool shown)
    {
        progressBarObject.Live?.IsActive = shown;
        // Hiding also forgets the last shown time; otherwise a next run that begins at the same
        // state and second would leave the label empty.
        if (shown || progressTimeText.Live is not { } text)
            return;
        (text.Text, _shownTime) = ("", default);
    }

    private void ShowRemainingTime()
    {
        // The fraction is cut off: 9.9 seconds left show as 9.
        var seconds = (int)RemainingSeconds;
        if (progressTimeText.Live is { } text && _shownTime.Changes((State, seconds)))
            text.Text = Loc.Line($"{OperationName}: {TimeText.Clock(seconds)}");
    }

    private void LogMissingRig() => Log.Error($"[DrillingSiteController] Не назначен префаб вышки для {siteId}!", this);
}
