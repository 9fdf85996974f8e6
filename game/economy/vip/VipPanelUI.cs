namespace Quarnby;

[Pending]
public sealed class VipPanelUI : Manager<VipPanelUI>
{
    public static bool HoldsEscape => false;

    public static string PerkSample(VipUi.Perk perk) => VipUi.LineOf(perk);

    public void Open(string source) { }
}
