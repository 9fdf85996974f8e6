/*
 * Describes the passport's cards by string id. GetIds gives a section its ids in card order, and
 * the label, value, target and visibility of each are then looked up by id. Fixed ids have their
 * own switch arms; the rest are lifetime counters, which TryGetLifetimeKind turns back into a
 * WorldStatKind. The class keeps no changing state: values are read from the managers at each
 * call. Helpers at the end format numbers and read ids out of layout object names.
 */
using System.Globalization;

namespace Quarnby;

/// <summary>The table behind the passport's cards: for each id its section, its words, its value and where it leads.</summary>
public static class PassportStats
{
    /// <summary>
    /// Must equal the number of members in PassportStatSection, as it bounds the index a layout may
    /// set.
    /// </summary>
    public const int SectionCount = 3;
    public const string Money = "money",
        Gems = "gems",
        Orders = "orders",
        NetWorth = "net_worth",
        Earned = "earned",
        Rigs = "rigs",
        Vehicles = "vehicles",
        Staff = "staff",
        City = "city",
        Roads = "roads",
        Recipes = "recipes",
        Story = "story",
        Contracts = "contracts";

    /// <summary>A layout says by these names what a part is for: "Card_gems".</summary>
    public const string CardPrefix = "Card_",
        SectionPrefix = "Section_",
        RowPrefix = "Row_";

    /// <summary>Shown for what isn't known.</summary>
    public const string Nothing = "—";

    /// <summary>
    /// The order here is the order of the cards. A new id also needs arms in GetLabel and GetValue,
    /// or the card shows the bare id and a dash.
    /// </summary>
    public static readonly string[] CapitalIds = [Money, Gems, Orders, NetWorth, Earned];
    public static readonly string[] AssetIds = [Rigs, Vehicles, Staff, City, Roads, Recipes, Story, Contracts];
    /// <summary>
    /// The position of an id is taken as the number of its kind in TryGetLifetimeKind, so
    /// WorldStatKind has to run from 0 without gaps.
    /// </summary>
    public static readonly string[] LifetimeIds = [.. Enum.GetValues<WorldStatKind>().Select(static kind => WorldStatBoards.BaseId(kind)!)];

    /// <summary>
    /// Any value other than Capital and Assets gets the lifetime ids; GetSectionTitle falls back
    /// the same way.
    /// </summary>
    public static string[] GetIds(PassportStatSection section) =>
        section switch
        {
            PassportStatSection.Capital => CapitalIds,
            PassportStatSection.Assets => AssetIds,
            _ => LifetimeIds,
        };

    public static bool Contains(PassportStatSection section, string? id) => GetIds(section).Contains(id);

    /// <summary>
    /// A null list is left alone; otherwise the ids are added to what it already holds.
    /// </summary>
    public static void CollectIds(List<string>? ids) => ids?.AddRange([.. CapitalIds, .. AssetIds, .. LifetimeIds]);

    public static string GetSectionTitle(PassportStatSection section) =>
        section switch
        {
            PassportStatSection.Capital => Loc.GetOr("passport_sec_capital", "Капитал"),
            PassportStatSection.Assets => Loc.GetOr("passport_sec_assets", "Хозяйство"),
            _ => Loc.GetOr("wlb_sub_alltime", "За всё время"),
        };

    public static string GetLabel(string id) =>
        id switch
        {
            Money => Loc.GetOr("passport_money_label", "Деньги"),
            Gems => Loc.GetOr("mission_reward_cap_gems", "Слитки"),
            Orders => Loc.GetOr("mission_reward_cap_orders", "Ордера"),
            NetWorth => Loc.GetOr("networth_label", "Капитализация"),
            Earned => Loc.GetOr("phone_stat_earned", "Заработано"),
            Rigs => Loc.GetOr("phone_stat_rigs", "Вышки"),
            Vehicles => Loc.GetOr("passport_cars_label", "Машины"),
            Staff => Loc.GetOr("phone_stat_employees", "Сотрудники"),
            City => Loc.GetOr("passport_stat_city", "Уровень города"),
            Roads => Loc.GetOr("passport_stat_roads", "Уровень дорог"),
            Recipes => Loc.GetOr("passport_stat_recipes", "Рецепты"),
            Story => Loc.GetOr("mission_story_header", "Сюжетные задания"),
            Contracts => Loc.GetOr("passport_stat_contracts", "Контрактов выполнено"),
            _ => TryGetLifetimeKind(id, out var kind) ? LabelOf(kind) : id,
        };

    /// <summary>
    /// Without their manager, amounts and counts read as 0, while city, roads and story show the
    /// dash because a level of 0 would look like a real one. Net worth comes from the leaderboard
    /// first, then from the company, then is 0.
    /// </summary>
    public static string GetValue(string id) =>
        id switch
        {
            Money => Dollars(PlayerWallet.Instance?.Money ?? 0),
            Gems => Number(PlayerWallet.Instance?.Gems ?? 0),
            Orders => Number(ContractManager.Instance?.Orders ?? 0),
            NetWorth => Dollars(LeaderboardManager.Instance?.PlayerNetWorth ?? CompanyManager.Instance?.NetWorth ?? 0),
            Earned => Dollars(PlayerWallet.Instance?.LifetimeEarned ?? 0),
            Rigs => OilRigLimitManager.Instance is { } limit ? Of(limit.CurrentRigCount, limit.MaxRigCount) : "0",
            Vehicles => GarageManager.Instance is { } garage ? Of(garage.VehicleCount, garage.Capacity) : "0",
            Staff => Number(StaffManager.Instance?.AllStaff.Count ?? 0),
            City => CityDevelopmentManager.Instance is { } city ? Of(city.Level, city.MaxLevel) : Nothing,
            Roads => RoadManager.Instance is { } roads ? Of(roads.Level, roads.MaxLevel) : Nothing,
            Recipes => Of(RecipeBookManager.Instance?.LearnedCount ?? 0, RecipeCatalog.Recipes.Count),
            Story => StoryProgress(),
            Contracts => Number(ContractManager.Instance?.CompletedContractsCount ?? 0),
            _ => TryGetLifetimeKind(id, out var kind) ? WorldStatBoards.FormatValue(kind, Lifetime(kind)) : Nothing,
        };

    /// <summary>
    /// Earned, city, roads and the lifetime counters fall through to None, and the section then
    /// binds their cards as not clickable.
    /// </summary>
    public static PassportStatTarget GetTarget(string id) =>
        id switch
        {
            Money or Gems or Orders => PassportStatTarget.Shop,
            NetWorth => PassportStatTarget.NetWorth,
            Rigs or Staff => PassportStatTarget.Management,
            Vehicles => PassportStatTarget.Garage,
            Recipes => PassportStatTarget.Research,
            Story => PassportStatTarget.Missions,
            Contracts => PassportStatTarget.Contracts,
            _ => PassportStatTarget.None,
        };

    /// <summary>The casino isn't mentioned before the first win.</summary>
    public static bool IsVisible(string id) =>
        !TryGetLifetimeKind(id, out var kind) || kind != WorldStatKind.CasinoChipsWon || Lifetime(kind) > 0;

    public static bool TryGetLifetimeKind(string id, out WorldStatKind kind)
    {
        // An id that isn't a lifetime one gives -1, which is raised to 0 for the out value. The
        // kind therefore means something only when the result is true.
        var index = Array.IndexOf(LifetimeIds, id);
        kind = (WorldStatKind)Math.Max(0, index);
        return index >= 0;
    }

    public static long Lifetime(WorldStatKind kind) => PlayerLifetimeStats.Instance?.GetValue(kind) ?? 0;

    /// <summary>
    /// Only missions with the status Claimed count as done: 3 claimed of 10 gives "3 / 10". An
    /// empty list gives "0 / 0", and no manager or list gives the dash.
    /// </summary>
    public static string StoryProgress() =>
        MissionManager.Instance?.GetStoryMissions() is { } story
            ? Of(story.Count(static mission => mission.Status == MissionStatus.Claimed), story.Count)
            : Nothing;

    public static string Dollars(long amount) => "$" + Number(amount);

    /// <summary>
    /// The invariant culture keeps the grouping the same on all machines and in all languages:
    /// 1234567 becomes "1,234,567".
    /// </summary>
    public static string Number(long amount) => amount.ToString("N0", CultureInfo.InvariantCulture);

    public static string Of(int value, int max) => $"{value} / {max}";

    /// <summary>
    /// Case is ignored because IdFromObjectName lowers it: "Section_Assets" yields "assets", which
    /// matches Assets and gives 1. Null or an unknown name gives -1.
    /// </summary>
    public static int SectionIndexFromId(string? id) =>
        Array.FindIndex(Enum.GetNames<PassportStatSection>(), name => name.Equals(id, StringComparison.OrdinalIgnoreCase));

    /// <summary>"Card_Gems (1)" is the card of "gems".</summary>
    public static string? IdFromObjectName(string objectName, string prefix) =>
        prefix.Length > 0
        && objectName.StartsWith(prefix, StringComparison.OrdinalIgnoreCase)
        && objectName[prefix.Length..].Split(' ')[0] is { Length: > 0 } id
            ? id.ToLowerInvariant()
            : null;

    /// <summary>
    /// Two kinds have a wording of their own in the passport; the others share the title used by
    /// the world boards.
    /// </summary>
    private static string LabelOf(WorldStatKind kind) =>
        kind switch
        {
            WorldStatKind.FuelRefueled => Loc.GetOr("passport_stat_fuel", "Заправлено топлива"),
            WorldStatKind.CasinoChipsWon => Loc.GetOr("passport_stat_casino", "Выигрыш в казино"),
            _ => WorldStatBoards.GetTitle(kind),
        };
}
