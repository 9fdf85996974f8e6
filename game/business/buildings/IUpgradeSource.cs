namespace Quarnby;

/// <summary>Something that <see cref="BuildingUpgradeBlockUI"/> shows and upgrades, a step at a time.</summary>
public interface IUpgradeSource
{
    /// <summary>False: there is nothing to show yet.</summary>
    bool IsAvailable { get; }
    bool IsMaxed { get; }

    string GetLevelLabel();

    /// <summary>What the next step changes; false when that can't be said in one line.</summary>
    bool GetEffect(out string label, out string current, out string next);
    int GetMoneyCost();
    void FillCost(CostChipsRowUI? chips);

    /// <summary>Whether there is a next step now, whatever it costs.</summary>
    bool CanUpgrade(out string? reason);

    /// <summary>Pays and does it.</summary>
    bool TryUpgrade(out string? error);
    string GetUpgradedToast();

    /// <summary>For one listener, which replaces the one before.</summary>
    void Subscribe(Action onChanged);
    void Unsubscribe(Action onChanged);
}
