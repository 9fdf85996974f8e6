namespace Quarnby;

/// <summary>Names and research of the mini factory's lines. What is no line is taken for the last one.</summary>
public static class MiniFactoryLineUtil
{
    public const int Count = 4;

    public static bool IsValid(MiniFactoryLine line) => (int)line is >= 0 and < Count;

    public static string LocKey(MiniFactoryLine line) => Row(line).Key;

    public static string RuName(MiniFactoryLine line) => Row(line).Russian;

    public static string UnlockId(MiniFactoryLine line) => Row(line).UnlockId;

    public static string LocalizedName(MiniFactoryLine line) => Loc.GetOr(LocKey(line), RuName(line));

    public static ResearchUnlock? Research(MiniFactoryLine line) => ResearchCatalog.Get(UnlockId(line));

    public static bool IsResearched(MiniFactoryLine line) => ResearchLabManager.IsUnlockResearchedStatic(UnlockId(line));

    public static string ResearchTitle(MiniFactoryLine line) => ResearchCatalog.Title(Research(line));

    private static (string Key, string Russian, string UnlockId) Row(MiniFactoryLine line) =>
        line switch
        {
            MiniFactoryLine.Forge => ("mf_line_forge", "Кузница", SystemUnlockManager.Forge),
            MiniFactoryLine.Joinery => ("mf_line_joinery", "Столярная", SystemUnlockManager.Joinery),
            MiniFactoryLine.Chem => ("mf_line_chem", "Химия", SystemUnlockManager.Petrochem),
            _ => ("mf_line_asphalt", "Асфальт", SystemUnlockManager.AsphaltPlant),
        };
}
