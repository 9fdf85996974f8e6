namespace Quarnby;

/// <summary>An <see cref="IUpgradeSource"/> with levels that can be shown as a step from one to the next.</summary>
public interface IUpgradeLevelStep
{
    bool GetLevelStep(out int current, out int next);
}
