namespace Quarnby;

[Pending]
public static class TalentMilestoneRuntime
{
    public static void ReportDispatcherSpend(int money) { }
}
