namespace Quarnby;

/// <summary>Lets the developer's console pretend an absence.</summary>
public sealed class OfflineIncomeDebugCommands : Component
{
    private const int SecondsPerHour = 3600;

    protected override void Started()
    {
        Register(hours: 1);
        Register(hours: 4);
    }

    private static void Register(int hours) =>
        DebugManager.Instance?.RegisterCommand(
            Loc.Get("debug_cat_misc"),
            new(
                Loc.Get("debug_offline_income", hours),
                () => OfflineIncomeManager.Instance?.DebugForceOfflineIncome(hours * SecondsPerHour),
                StatusGetter: static () => $"${OfflineIncomeManager.Instance?.PendingMoney:N0}"
            )
        );
}
