namespace Quarnby;

[Pending]
public sealed class TalentTreePanelUI : WindowPanel<TalentTreePanelUI>
{
    public static void Open() => TalentPanelUI.Open();

    public static void Open(ProfessionType branch) => TalentPanelUI.Open(branch);

    public static string PointsLine(TalentManager talents, int spent) =>
        Loc.GetOr("talent_points_fmt", "Вложено {0} из {1}", spent, talents.TotalCap);

    public static string MilestoneOffText(TalentManager talents, TalentMilestone milestone) => "";

    public static string? VipLineText(TalentManager talents, out string? panelSource) => panelSource = null;
}
