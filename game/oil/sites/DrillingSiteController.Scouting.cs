/*
 * Finds the oil potential that takes a site from Empty to Scouted. TryStartScout takes the fee and
 * starts either the timed survey, which ends in CompleteScout, or a scan, during which Frame calls
 * FollowSignal until CommitScan or CancelScan. The scan depends on the distance to pockets that
 * EnsurePocketLayout lays out at the first scan; the survey ignores them and draws from the whole
 * range. Cancelling returns the fee, and so does the first Frame after loading a game saved during
 * a scan.
 */
namespace Quarnby;

// The search for oil: by a survey that takes its time, or by the player with the scanner.
public sealed partial class DrillingSiteController
{
    private const float PoorestRichness = 0.45f,
        UsualRichness = 0.8f;
    private const float LeastPeakRadius = 0.5f,
        UsualPeakRadius = 3;

    /// <summary>Where the oil hides.</summary>
    public List<Node?> depositPockets = [];

    /// <summary>
    /// In the order of depositPockets, or a single one at the spawn point if there are none.
    /// Positions are copied once and don't follow the nodes.
    /// </summary>
    private readonly List<(Vector3 Position, float Richness)> _pockets = [];
    private Node? _scanPlayerTransform;
    /// <summary>
    /// Index into _pockets, or -1 when the scan ended out of reach of them all.
    /// </summary>
    private int _chosenPocketIndex = -1;
    private bool _isPocketLayoutReady;

    /// <summary>The game ended during a scan, which doesn't go on.</summary>
    private bool _owesScan;

    public bool IsScanning { get; private set; }

    /// <summary>Strength of the signal, 0 to 1.</summary>
    public float CurrentScanProximity { get; private set; }

    private Vector3 ScanPosition => (_scanPlayerTransform.Live ?? Node).Position;

    public bool CanStartScout() =>
        State == DrillingSiteState.Empty
        && !IsProcessing
        && !IsScanning
        && siteData is not null
        && HasRoomForRig
        && CanPay(EffectiveScoutCost);

    public bool TryStartScout()
    {
        if (!CanStartScout() || !PlayerWallet.Instance!.TrySpendMoney(EffectiveScoutCost))
            return false;
        if (siteData!.useActiveScan)
            BeginScan();
        else
        {
            BeginProcessing();
            Play(scoutSound);
            OnScoutStarted.Raise(this);
            OnProcessingStarted.Raise(this);
        }
        return true;
    }

    /// <summary>Takes the place where the player stands.</summary>
    public bool CommitScan()
    {
        if (!IsScanning)
            return false;
        (_chosenPocketIndex, var signal) = GetStrongestPocketIndex(ScanPosition);
        IsScanning = false;
        // The pocket's full richness counts, not the signal: stopping at the rim of a pocket of
        // 0.8 still gives 0.8, which in a range of 40 to 60 is 56, give or take 1. Out of reach
        // the signal is 0, which gives 40 to 41.
        var richness = _chosenPocketIndex >= 0 ? _pockets[_chosenPocketIndex].Richness : signal;
        ScoutedOilPotential = siteData?.GenerateOilPotential(richness) ?? 0;
        State = DrillingSiteState.Scouted;
        UpdateVisuals();
        OnScanEnded.Raise(this);
        OnScoutCompleted.Raise(this, ScoutedOilPotential);
        GrantExp(ScoutExp);
        panelUI.Live?.Open(this);
        return true;
    }

    public bool CancelScan()
    {
        if (!IsScanning)
            return false;
        // Cleared before the refund and the signal, so a second call returns false and pays
        // nothing.
        IsScanning = false;
        GiveBackScan();
        OnScanEnded.Raise(this);
        return true;
    }

    private void BeginScan()
    {
        // The scanner can follow one site only: nobody could end the other scan any more.
        foreach (var site in Sites)
            site.CancelScan();
        // Interact normally has set the player; the search helps when scouting starts without it.
        _scanPlayerTransform = _scanPlayerTransform.Live ?? Scenes.Find<PlayerInteraction>()?.Node;
        EnsurePocketLayout();
        (CurrentScanProximity, IsScanning) = (0, true);
        Play(scoutSound);
        OnScoutStarted.Raise(this);
        OnScanBegan.Raise(this);
        if (panelUI.Live is { } panel && panel.CurrentSite == this)
            panel.Close();
    }

    private void GiveBackScan()
    {
        // Without this Frame would pay the fee back again and again.
        _owesScan = false;
        PlayerWallet.Instance?.AddMoneyUntracked(EffectiveScoutCost);
    }

    private void FollowSignal()
    {
        // If the player is gone, the last strength stays and is still sent out.
        if (_scanPlayerTransform.Live is not null)
            CurrentScanProximity = GetStrongestPocketIndex(ScanPosition).Signal;
        OnScanProximityChanged.Raise(this, CurrentScanProximity);
    }

    private void CompleteScout()
    {
        EndProcessing();
        ScoutedOilPotential = siteData?.GenerateOilPotential() ?? 0;
        State = DrillingSiteState.Scouted;
        UpdateVisuals();
        OnScoutCompleted.Raise(this, ScoutedOilPotential);
        OnProcessingCompleted.Raise(this);
        GrantExp(ScoutExp);
        if (panelUI.Live is { IsOpen: true } panel && panel.CurrentSite == this)
            panel.RefreshUI();
    }

    /// <summary>Made once: who tries again finds the same ground.</summary>
    private void EnsurePocketLayout()
    {
        if (_isPocketLayoutReady)
            return;
        // Stands in for pockets whose node is missing or gone.
        var spare = GetChosenSpawnPosition();
        foreach (var pocket in depositPockets)
            _pockets.Add((pocket.Live?.Position ?? spare, 0));
        if (_pockets.Count == 0)
        {
            Log.Warning(
                $"[DrillingSiteController] {siteId}: не заданы depositPockets — сигнал скана пойдёт от rigSpawnPoint, поиск будет тривиальным.",
                this
            );
            _pockets.Add((spare, 0));
        }
        // Exactly one pocket gets richness 1, the others between 0.45 and 0.8, so there is a
        // single best place to find.
        var richest = Chance.Range(0, _pockets.Count);
        for (var i = 0; i < _pockets.Count; i++)
            _pockets[i] = _pockets[i] with { Richness = i == richest ? 1 : Chance.Range(PoorestRichness, UsualRichness) };
        _isPocketLayoutReady = true;
    }

    private (int Index, float Signal) GetStrongestPocketIndex(Vector3 position)
    {
        // At least 0.5, so the division below can't be by zero.
        var radius = Math.Max(LeastPeakRadius, siteData?.scanPeakRadius ?? UsualPeakRadius);
        var (best, strongest) = (-1, 0f);
        for (var i = 0; i < _pockets.Count; i++)
        {
            var (pocket, richness) = _pockets[i];
            var distance = Maths.FlatDistance(position, pocket);
            // Falls evenly from the pocket's richness at its middle to 0 at the radius. With
            // radius 3, a pocket of 0.8 at distance 1.5 gives 0.4 and beats one of richness 1 at
            // distance 2, which gives 0.33.
            var signal = Maths.Clamp01(1 - (distance / radius)) * richness;
            // A signal of 0 never wins, so the index stays -1 out of reach; of equal signals the
            // earlier pocket is kept.
            if (signal > strongest)
                (best, strongest) = (i, signal);
        }
        return (best, strongest);
    }
}
