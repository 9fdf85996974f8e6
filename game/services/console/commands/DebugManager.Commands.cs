/*
 * Fills the console with its built-in commands, category by category, when Created runs in a
 * developer build. Each array comes from a method such as OilCommands or LootCommands, and
 * Register passes its entries one at a time to RegisterCommand. When a command runs, Found and
 * FindVehiclePart help its body to reach a target and to report a missing one.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quarnby;

// The console's own commands, which come before those of the features. Each looks for its target only when it is run.
public sealed partial class DebugManager
{
    private const string NoValue = "N/A";

    private static Node? Player => Scenes.FindTagged("Player");

    /// <summary>
    /// The order here is the order of the category buttons, and RefreshCommands goes back to the
    /// first. A category is keyed by its text, so two calls with the same text would fill one
    /// category.
    /// </summary>
    private void RegisterAllCommands()
    {
        Register("💾 Сейв", SaveCommands());
        Register(Loc.Get("debug_cat_economy"), MoneyCommands());
        Register(Loc.Get("debug_cat_gems"), GemCommands());
        Register(Loc.Get("debug_cat_fuel"), FuelCommands());
        // Five arrays are joined into one category, and their commands are listed in this
        // sequence.
        Register(
            "🎓 Профессии",
            [.. ProfessionCommands(), .. ResearchCommands(), .. ToolCommands(), .. SupplyCommands(), .. MilestoneCommands()]
        );
        Register("🚛 Тягачи", TractorCommands());
        Register("🛢️ Нефтевоз", TankerCommands());
        Register(Loc.Get("debug_cat_ftue"), GuideCommands());
        Register(Loc.Get("debug_cat_oil"), OilCommands());
        Register("📦 Склад", WarehouseCommands());
        Register("🖐 Паки", PackCommands());
        Register("📦 Контейнеры", LootCommands());
        Register("🤝 Пати", [.. PartyCommands(), .. PartyOrderCommands()]);
        Register("👕 Скины", SkinCommands());
        Register(Loc.Get("debug_cat_prices"), PriceCommands());
        Register(Loc.Get("debug_cat_company"), CompanyCommands());
        Register(Loc.Get("debug_cat_leaderboard"), LeaderboardCommands());
        Register(Loc.Get("debug_cat_ps1"), RenderCommands());
        Register(Loc.Get("debug_cat_misc"), [.. DeviceCommands(), .. AbsenceCommands()]);
    }

    private void Register(string category, DebugCommand[] commands)
    {
        foreach (var command in commands)
            RegisterCommand(category, command);
    }

    /// <summary>Says so when a command's target is missing.</summary>
    private bool Found<T>(T? candidate, [NotNullWhen(true)] out T? target, string? whenMissing = null)
        where T : class
    {
        // Assigned before the test, so that the out parameter is set on both paths. A true result
        // promises the compiler a target that isn't null. Callers join several calls with || or
        // &&, which stop at the first failure, so one press logs one missing target.
        target = candidate;
        if (target is null)
            LogError(whenMissing ?? $"{typeof(T).Name} не найден!");
        return target is not null;
    }

    /// <summary>Of the vehicle that is driven, else of the garage's active one, else of any.</summary>
    private static T? FindVehiclePart<T>()
        where T : Component =>
        (CarEnterExit.CurrentDrivenCar?.Node ?? GarageManager.Instance?.ActiveVehicle)?.GetInChildren<T>(evenInactive: true)
        ?? Scenes.Find<T>();
}
