namespace Quarnby;

[Pending]
public static class TalentMilestoneRuntime
{
    public static Node? CreateWorldLabel(Node? parent, float height, string text, Color color) => null;

    public static void ReportDispatcherSpend(int money) { }
}
