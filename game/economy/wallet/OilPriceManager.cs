using System.Globalization;

namespace Quarnby;

/// <summary>
/// The price at which a unit of crude sells everywhere: a base price that is drawn anew every one to three minutes, a surge
/// that multiplies it for a while, and the bonus percents that others grant. Nothing of it is saved.
/// </summary>
public sealed partial class OilPriceManager : Manager<OilPriceManager>
{
    public float priceUpdateIntervalMin = 60;
    public float priceUpdateIntervalMax = 180;

    public PriceTrend CurrentTrend { get; private set; } = PriceTrend.Stable;

    /// <summary>Seconds until the next base price, as the player sees them.</summary>
    public float TimeUntilUpdate { get; private set; }

    /// <summary>The price of a unit and its trend.</summary>
    public Signal<int, PriceTrend> OnPriceChanged { get; } = new();
    public Signal<float> OnTimerTick { get; } = new();
    public Signal<bool> OnHighDemandChanged { get; } = new();

    private int _currentBasePrice;

    protected override void Started()
    {
        _currentBasePrice = GameBalanceConfig.Instance.oilBasePricePerUnit;
        TimeUntilUpdate = Chance.Range(priceUpdateIntervalMin, priceUpdateIntervalMax);
        Run(PriceSteps());
        Run(TickSteps());
        _surge = Run(NaturalSurgeSteps());
    }

    public int GetBasePricePerUnit() => _currentBasePrice;

    public int GetCurrentPricePerUnit()
    {
        var percents = GetLeagueBonus() + GetLandmanBonus() + GetMarketBuildingBonus() + GetFinancierBonus() + GetCityBonus();
        return Maths.Round(CurrentMultiplier * _currentBasePrice * ((percents / 100) + 1));
    }

    public int CalculateSalePrice(int oilAmount) => (int)Math.Clamp((long)oilAmount * GetCurrentPricePerUnit(), int.MinValue, int.MaxValue);

    public int GetTotalBonusPercent() =>
        GetHighDemandBonusPercent()
        + Maths.Round(GetLeagueBonus())
        + Maths.Round(GetLandmanBonus())
        + Maths.Round(GetMarketBuildingBonus())
        + Maths.Round(GetFinancierBonus())
        + Maths.Round(GetCityBonus());

    public int GetCurrentBonusPercent() => GetTotalBonusPercent();

    public float GetLeagueBonus() => LeaderboardManager.Instance?.CurrentLeagueInfo?.oilPriceBonus ?? 0;

    public float GetLandmanBonus() => (StaffManager.Instance?.GetOilPriceBonusMultiplier() ?? 0) * 100;

    public float GetMarketBuildingBonus() => BuildingLevelManager.Instance?.GetOilPriceBonusPercent() ?? 0;

    public float GetFinancierBonus() => (StaffManager.Instance?.GetFinancierOilPriceBonus() ?? 0) * 100;

    public float GetCityBonus() => CityDevelopmentManager.Instance?.GetOilPriceBonusPercent() ?? 0;

    public string GetTimeUntilUpdateFormatted() => TimeText.Countdown((long)TimeUntilUpdate);

    private IEnumerator<Wait> PriceSteps()
    {
        while (true)
        {
            yield return Wait.Seconds(TimeUntilUpdate);
            UpdatePrice();
            TimeUntilUpdate = Chance.Range(priceUpdateIntervalMin, priceUpdateIntervalMax);
        }
    }

    private IEnumerator<Wait> TickSteps()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            TimeUntilUpdate = Math.Max(0, TimeUntilUpdate - 1);
            OnTimerTick.Raise(TimeUntilUpdate);
        }
    }

    /// <summary>Draws around the fixed reference price, not around the last one, so that the price never wanders off.</summary>
    private void UpdatePrice()
    {
        var balance = GameBalanceConfig.Instance;
        var previous = _currentBasePrice;
        var variation = Chance.Range(balance.oilMinPriceVariation, balance.oilMaxPriceVariation);
        _currentBasePrice = Math.Max(1, Maths.Round(((variation / 100) + 1) * balance.oilBasePricePerUnit));
        CurrentTrend =
            previous < _currentBasePrice ? PriceTrend.Up
            : previous > _currentBasePrice ? PriceTrend.Down
            : PriceTrend.Stable;
        OnPriceChanged.Raise(GetCurrentPricePerUnit(), CurrentTrend);
    }
}
