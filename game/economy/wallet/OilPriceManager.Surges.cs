namespace Quarnby;

// Times of high demand: on their own now and then, or forced by a rewarded video.
public sealed partial class OilPriceManager
{
    private Routine? _surge;
    private float _surgeMultiplier = 1;
    private double _surgeEnd;
    private bool _isSurgeFromAd;

    public bool IsHighDemand { get; private set; }
    public bool IsAdHighDemand => IsHighDemand && _isSurgeFromAd;
    public float CurrentMultiplier => IsHighDemand ? _surgeMultiplier : 1;
    public float HighDemandRemaining => IsHighDemand ? (float)Math.Max(0, _surgeEnd - Time.Now) : 0;
    public float HighDemandTotalDuration { get; private set; }

    public int GetHighDemandBonusPercent() => IsHighDemand ? Maths.Round((_surgeMultiplier - 1) * 100) : 0;

    public bool ForceHighDemand(float durationSeconds) =>
        ForceHighDemand(durationSeconds, GameBalanceConfig.Instance.oilHighDemandMultiplier, fromAd: false);

    /// <summary>Starts a surge, or lets the running one go on: two from videos add up, of others the longer one holds.</summary>
    public bool ForceHighDemand(float durationSeconds, float multiplier, bool fromAd)
    {
        if (durationSeconds <= 0)
            durationSeconds = GameBalanceConfig.Instance.oilHighDemandDurationSeconds;
        if (IsHighDemand)
        {
            durationSeconds =
                _isSurgeFromAd && fromAd ? durationSeconds + HighDemandRemaining : Math.Max(durationSeconds, HighDemandRemaining);
            multiplier = Math.Max(multiplier, _surgeMultiplier);
            fromAd |= _isSurgeFromAd;
        }
        _surge?.Stop();
        _surge = Run(ForcedSurgeSteps(durationSeconds, multiplier, fromAd));
        return true;
    }

    private IEnumerator<Wait> ForcedSurgeSteps(float duration, float multiplier, bool fromAd)
    {
        BeginDemand(duration, multiplier, fromAd);
        yield return Wait.Seconds(duration);
        EndDemand();
        _surge = Run(NaturalSurgeSteps());
    }

    private IEnumerator<Wait> NaturalSurgeSteps()
    {
        var balance = GameBalanceConfig.Instance;
        while (true)
        {
            yield return Wait.Seconds(Chance.Range(balance.oilHighDemandIntervalMinSeconds, balance.oilHighDemandIntervalMaxSeconds));
            if (FtueGates.SuppressOilBoom)
                continue;
            BeginDemand(balance.oilHighDemandDurationSeconds, balance.oilHighDemandMultiplier, fromAd: false);
            yield return Wait.Seconds(balance.oilHighDemandDurationSeconds);
            EndDemand();
        }
    }

    private void BeginDemand(float duration, float multiplier, bool fromAd)
    {
        (IsHighDemand, _isSurgeFromAd) = (true, fromAd);
        _surgeMultiplier = Math.Max(1, multiplier);
        _surgeEnd = Time.Now + duration;
        HighDemandTotalDuration = duration;
        GameSfx.Play2D("surge_start", 0.3f);
        DemandChanged();
    }

    private void EndDemand()
    {
        (IsHighDemand, _isSurgeFromAd, _surgeMultiplier) = (false, false, 1);
        DemandChanged();
    }

    private void DemandChanged()
    {
        OnHighDemandChanged.Raise(IsHighDemand);
        OnPriceChanged.Raise(GetCurrentPricePerUnit(), CurrentTrend);
    }
}
