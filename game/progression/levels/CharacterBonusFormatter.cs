using System.Globalization;

namespace Quarnby;

/// <summary>Bonuses as texts, green for what helps the player.</summary>
public static class CharacterBonusFormatter
{
    private const string Green = "#4CAF50",
        Red = "#F44336";

    public static string GetBonusTypeName(CharacterBonusType type) =>
        type switch
        {
            CharacterBonusType.ConstructionSpeed => Loc.Get("char_construction_speed"),
            CharacterBonusType.ConstructionCost => Loc.Get("char_construction_cost"),
            CharacterBonusType.OilProductionSpeed => Loc.Get("char_oil_production_speed"),
            CharacterBonusType.OilSellPrice => Loc.Get("char_oil_sell_price"),
            CharacterBonusType.HireCost => Loc.Get("char_hire_cost"),
            CharacterBonusType.CompanyRegistrationCost => Loc.Get("char_company_registration"),
            CharacterBonusType.RigFuelConsumption => Loc.GetOr("char_rig_fuel", "Топливо вышек"),
            CharacterBonusType.HarvestSpeed => Loc.GetOr("char_harvest_speed", "Скорость рубки"),
            CharacterBonusType.ContractMoney => Loc.GetOr("char_contract_money", "Деньги за контракты"),
            CharacterBonusType.ExpGain => Loc.GetOr("char_exp_gain", "Весь опыт"),
            _ => NumberOf(type),
        };

    public static string GetBonusTypeShortName(CharacterBonusType type) =>
        type switch
        {
            CharacterBonusType.ConstructionSpeed => Loc.Get("char_construction_short"),
            CharacterBonusType.ConstructionCost => Loc.Get("char_construction_cost_short"),
            CharacterBonusType.OilProductionSpeed => Loc.Get("char_production_short"),
            CharacterBonusType.OilSellPrice => Loc.Get("char_oil_price_short"),
            CharacterBonusType.HireCost => Loc.Get("char_hire_short"),
            CharacterBonusType.CompanyRegistrationCost => Loc.Get("char_registration_short"),
            CharacterBonusType.RigFuelConsumption => Loc.GetOr("char_rig_fuel_short", "Топливо"),
            CharacterBonusType.HarvestSpeed => Loc.GetOr("char_harvest_speed_short", "Рубка"),
            CharacterBonusType.ContractMoney => Loc.GetOr("char_contract_money_short", "Контракты"),
            CharacterBonusType.ExpGain => Loc.GetOr("char_exp_gain_short", "Опыт"),
            _ => NumberOf(type),
        };

    public static string GetBonusColor(float percent) => percent > 0 ? Green : Red;

    public static string GetBonusColorSemantic(CharacterBonusType type, float percent) => GetBonusColor(IsCost(type) ? -percent : percent);

    public static string FormatBonus(CharacterBonusEntry entry) => Format(entry, GetBonusColor(entry.percent));

    public static string FormatBonusSemantic(CharacterBonusEntry entry) => Format(entry, GetBonusColorSemantic(entry.type, entry.percent));

    public static string FormatBonusList(CharacterBonusEntry[]? entries) => FormatList(entries, FormatBonus);

    public static string FormatBonusListSemantic(CharacterBonusEntry[]? entries) => FormatList(entries, FormatBonusSemantic);

    public static string FormatBonusListShort(CharacterBonusEntry[]? entries) =>
        string.Join('\n', (entries ?? []).Select(static e => Line(GetBonusTypeShortName(e.type), e.percent)));

    public static string Line(string name, float percent) => Loc.Line($"{name} {Signed(percent)}");

    /// <summary>Unlike a change of price, a bonus of nothing has its plus.</summary>
    public static string Signed(float percent) => (percent < 0 ? "-" : "+") + Percents.Of((int)MathF.Round(MathF.Abs(percent)));

    private static string FormatList(CharacterBonusEntry[]? entries, Func<CharacterBonusEntry, string> format) =>
        entries is { Length: > 0 } ? string.Join('\n', entries.Select(format)) : Loc.Get("char_no_bonuses");

    private static string Format(CharacterBonusEntry entry, string color) =>
        $"<color={color}>{Line(GetBonusTypeName(entry.type), entry.percent)}</color>";

    private static bool IsCost(CharacterBonusType type) =>
        type
            is CharacterBonusType.ConstructionCost
                or CharacterBonusType.HireCost
                or CharacterBonusType.CompanyRegistrationCost
                or CharacterBonusType.RigFuelConsumption;

    private static string NumberOf(CharacterBonusType type) => ((int)type).ToString(CultureInfo.InvariantCulture);
}
