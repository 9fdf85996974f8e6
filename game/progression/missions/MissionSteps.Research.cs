namespace Quarnby;

public static partial class MissionSteps
{
    /// <summary>The project that brings the mission on now; −1 for none.</summary>
    public static int NextProject(MissionRuntime? mission) =>
        !TryGetCurrent(mission, out var now) ? -1
        : now.isMain ? ResearchFor(mission!.Data)
        : now.check == MissionStepCheck.Unlock ? ResearchTo(now.step!.param)
        : -1;

    /// <summary>It can't be ordered or paid for now, or is under way.</summary>
    public static bool IsOutOfReach(int project) =>
        ResearchLabManager.Instance?.IsUnderWay(project) == true
        || IsBarred(project)
        || PlayerWallet.Instance?.Money < PriceOfResearch(project);

    public static bool IsOutOfReach(MissionStep step) => IsBarred(step) || PlayerWallet.Instance?.Money < PriceOf(step);

    public static string GetResearchText(MissionRuntime? mission, int project) =>
        ResearchLabManager.Instance is not { HasPermit: true } lab
            ? GetUnlockText(SystemUnlockManager.ResearchPermit)
            : Loc.Get(IsInHand(mission) ? "phone_hub_research" : "mission_step_research", lab.TitleAt(project));
}
