/*
 * Reports the player's progress in levels, missions, contracts, research, unlocks and the league.
 * ListenToProgress ties the managers' events to the handlers. Rewards are matched by EarnPending
 * when they are claimed, and costs by SpendPending, whose result TrackPaid sends along. Level and
 * league are also kept as properties of the player. Missions being restored and league changes
 * outside live play are held back from the events.
 */
using static Quarnby.AnalyticsParam;
using static Quarnby.EconomyAnalytics;

namespace Quarnby;

// Levels, missions, contracts, research, unlocks and the league.
public sealed partial class GameplayAnalytics
{
    private void ListenToProgress()
    {
        WhileActive.Listen(PlayerLevelSystem.Instance?.OnLevelUp, HandleLevelUp);
        WhileActive.Listen(MissionManager.Instance?.OnMissionCompleted, HandleMissionCompleted);
        WhileActive.Listen(MissionManager.Instance?.OnMissionClaimed, HandleMissionClaimed);
        WhileActive.Listen(ContractManager.Instance?.OnContractAccepted, HandleContractAccepted);
        WhileActive.Listen(ContractManager.Instance?.OnContractClaimed, HandleContractClaimed);
        WhileActive.Listen(ContractManager.Instance?.OnContractFailed, HandleContractFailed);
        WhileActive.Listen(ContractManager.Instance?.OnTrustLevelUp, HandleContractTrustUp);
        WhileActive.Listen(ResearchLabManager.Instance?.OnResearchStarted, HandleResearchStarted);
        WhileActive.Listen(ResearchLabManager.Instance?.OnResearchCompleted, HandleResearchCompleted);
        WhileActive.Listen(SystemUnlockManager.Instance?.OnSystemUnlocked, HandleSystemUnlocked);
        WhileActive.Listen(LeaderboardManager.Instance?.OnLeagueChanged, HandleLeagueChanged);
    }

    private static void HandleLevelUp(int level)
    {
        Track("level_up", Of("level", level));
        SetProperty("player_level", level);
    }

    private static void HandleMissionCompleted(MissionRuntime mission)
    {
        var data = mission.Data;
        // Missions completed while the manager restores its state are not news and would be
        // reported again. Without a manager the event still goes out.
        if (MissionManager.Instance is not { IsRestoring: true })
            Track(
                "mission_completed",
                Of("mission_id", data.missionId),
                Of("mission_group", $"{data.group}"),
                Of("story", data.isStoryMission)
            );
    }

    /// <summary>
    /// The reward is looked for at the claim, not at completion, so the two handlers split the
    /// mission between them: one sends the event, the other explains the money.
    /// </summary>
    private static void HandleMissionClaimed(MissionRuntime mission) => EarnPending("mission", mission.Data.missionId);

    private static void HandleContractAccepted(ContractRuntime contract) =>
        Track("contract_accept", [.. ContractParams(contract), Of("remote", contract.AcceptedRemotely)]);

    private void HandleContractClaimed(ContractRuntime contract)
    {
        _summary.ContractsDone++;
        // Has to come before the event, which carries the money and orders found here.
        var paid = EarnPending("contract", contract.NpcId);
        Track("contract_complete", [.. ContractParams(contract), Of("money", paid.money), Of("orders", paid.orders)]);
    }

    /// <summary>
    /// Nothing is paid or earned here, and a failed contract does not count in the summary's
    /// ContractsDone.
    /// </summary>
    private static void HandleContractFailed(ContractRuntime contract) =>
        Track("contract_cancel", Of("contract_id", contract.ContractId), Of("npc_id", contract.NpcId));

    private static void HandleContractTrustUp(string npcId, int level) =>
        Track("contract_trust_up", Of("npc_id", npcId), Of("level", level));

    /// <summary>
    /// The search for the payment is narrowed to money spent in this very frame, so that an older
    /// or a gem payment isn't taken for the research.
    /// </summary>
    private static void HandleResearchStarted(ResourceType resource) =>
        TrackPaid("research_start", SpendPending("research", $"{resource}", Money, thisFrameOnly: true), Of("resource", $"{resource}"));

    private static void HandleResearchCompleted(ResourceType resource) => Track("research_done", Of("resource", $"{resource}"));

    /// <summary>
    /// An unlock that isn't a paid one gets the default, empty payment. Asking for one regardless
    /// could claim money spent on something else.
    /// </summary>
    private static void HandleSystemUnlocked(string systemId) =>
        TrackPaid("system_unlocked", IsPaidUnlock(systemId) ? SpendPending("unlock", systemId) : default, Of("system_id", systemId));

    private void HandleLeagueChanged(LeagueType from, LeagueType to)
    {
        // The property is set on every call, even outside live play, so it holds the current
        // league. The event needs live play and a real change: from and to being equal sends
        // nothing.
        SetProperty("league", to);
        if (_live && from != to)
            Track("league_change", Of("from", $"{from}"), Of("to", $"{to}"));
    }

    /// <summary>
    /// Goes by the end of the id, and case matters: "port_access" is paid, "port_Access" and
    /// "access_port" are not.
    /// </summary>
    private static bool IsPaidUnlock(string systemId) =>
        systemId.EndsWith("_permit", StringComparison.Ordinal) || systemId.EndsWith("_access", StringComparison.Ordinal);

    /// <summary>
    /// Shared by accepting and completing, so both events describe a contract alike and can be
    /// compared.
    /// </summary>
    private static AnalyticsParam[] ContractParams(ContractRuntime contract) =>
        [
            Of("contract_id", contract.ContractId),
            Of("npc_id", contract.NpcId),
            Of("story", contract.Data.isStory),
            Of("craft", contract.Data.IsCraftOrder),
        ];
}
