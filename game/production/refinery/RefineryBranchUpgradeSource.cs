/*
 * Shows one branch of a refinery to an upgrade block as an IUpgradeSource. The branch is fixed at
 * construction, and IsYield picks the matching member of the controller for levels, costs and
 * purchases. Levels and money stay with the controller; the only state here is one listener,
 * called when the controller reports an upgrade.
 */
namespace Quarnby;

/// <summary>The Speed or the Yield of a refinery, for an upgrade block.</summary>
public sealed class RefineryBranchUpgradeSource(RefineryController controller, RefineryBranchUpgradeSource.Branch branch) : IUpgradeSource
{
    public enum Branch
    {
        Speed = 0,
        Yield = 1,
    }

    private Action? _listener;

    public int LevelIndex => IsYield ? controller.YieldLevelIndex : controller.SpeedLevelIndex;
    public int LevelCount => IsYield ? controller.YieldLevelCount : controller.SpeedLevelCount;
    public bool IsAvailable => !controller.IsDestroyed && LevelCount > 1;
    /// <summary>
    /// Indexes start at 0: of 5 levels, index 4 is the last and its label says 5. A destroyed
    /// refinery counts as maxed, so CanUpgrade refuses it.
    /// </summary>
    public bool IsMaxed => controller.IsDestroyed || LevelIndex >= LevelCount - 1;

    private bool IsYield => branch == Branch.Yield;

    public string GetLevelLabel() => Loc.GetOr("upg_level_of", "Ур. {0} / {1}", LevelIndex + 1, LevelCount);

    public bool GetEffect(out string label, out string current, out string next)
    {
        label = IsYield ? Loc.GetOr("refinery_upg_eff_yield", "Выход партии") : Loc.GetOr("refinery_upg_eff_cycle", "Цикл");
        current = EffectAt(LevelIndex);
        next = IsMaxed ? "" : EffectAt(LevelIndex + 1);
        return true;
    }

    public int GetMoneyCost() => IsYield ? controller.NextYieldCost : controller.NextSpeedCost;

    public void FillCost(CostChipsRowUI? chips) => chips.Live?.SetMoney(GetMoneyCost());

    public bool CanUpgrade(out string? reason)
    {
        reason = IsMaxed ? Loc.GetOr("mgmt_err_max_level", "Максимальный уровень") : null;
        return reason is null;
    }

    public bool TryUpgrade(out string? error)
    {
        // CanUpgrade sets the error first, to null if a level is left. Only then is the purchase
        // tried, and a null error means success.
        if (CanUpgrade(out error) && !(IsYield ? controller.TryUpgradeYield() : controller.TryUpgradeSpeed()))
            error = Loc.GetOr("mgmt_err_no_money", "Недостаточно денег");
        return error is null;
    }

    /// <summary>
    /// Meant for after the purchase, when LevelIndex is already the new one.
    /// </summary>
    public string GetUpgradedToast() =>
        Loc.GetOr(
            "upg_done_toast",
            "{0}: уровень {1}!",
            IsYield ? Loc.GetOr("refinery_upg_yield", "Выход") : Loc.GetOr("refinery_upg_speed", "Скорость"),
            LevelIndex + 1
        );

    public void Subscribe(Action onChanged)
    {
        // Leaving first keeps a repeated call from joining twice.
        Unsubscribe(onChanged);
        _listener = onChanged;
        controller.OnUpgradeApplied.Join(Upgraded);
    }

    public void Unsubscribe(Action onChanged)
    {
        controller.OnUpgradeApplied.Leave(Upgraded);
        _listener = null;
    }

    private void Upgraded(string branchId, int levelIndex) => _listener?.Invoke();

    /// <summary>
    /// A multiplier of 1.25 gives 25 behind the plus; Speed shows the rounded seconds of a cycle.
    /// </summary>
    private string EffectAt(int level) =>
        IsYield
            ? "+" + Percents.Of(Maths.Round((controller.GetYieldMultiplierAt(level) - 1) * 100))
            : Loc.Line($"{Maths.Round(controller.GetSpeedSecondsAt(level))}{Loc.GetOr("refinery_upg_sec_suffix", " с")}");
}
