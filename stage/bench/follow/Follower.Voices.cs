/*
 * Checks that the game's displays agree on the current task. CompareVoices takes HudTaskFocus.Now
 * as the measure and holds the card, both maps and the guide against it, then the journal or the
 * contract's window, depending on the kind of task. Differences go to Suspect, which prints a line
 * and lets the run go on. The journal and the contract's window are opened for the reading and
 * closed again.
 */
using System.Text.RegularExpressions;

namespace Quarnby.Bench;

// Card, maps, windows and guide must mean the same.
internal sealed partial class Follower
{
    /// <summary>The card shows it up to a second late.</summary>
    [GeneratedRegex(@"\d+:\d\d")]
    private static partial Regex Countdown { get; }

    private void CompareVoices()
    {
        var now = HudTaskFocus.Now;
        if (Card.emptyState.IsActive)
            Suspect("it says nothing", "");
        // A goal without a mission is suspect only while some mission that isn't passive is
        // active.
        if (
            now is { IsGoal: true, Mission: null }
            && Missions.AllMissions.Any(static one => one is { Status: MissionStatus.Active, IsPassive: false })
        )
            Suspect("it names no work", Card.objectiveText.Text);
        if (Missions.GetClaimableCount() > 0 && !Card.completedOverlay.IsActive && !Card.rewardsButton.Node.IsActive)
            Suspect("a reward is hidden", $"{Missions.GetClaimableCount()}");
        // Times are cut from both texts, so "1:05" against "1:04" is no difference. The card may
        // say more than the task's text, but not less.
        Compare("card", Countdown.Replace(Card.objectiveText.Text, "").Contains(Countdown.Replace(now.Text, "")), Card.objectiveText.Text);
        ComparePlace("minimap", Pin);
        // Without a provider or a target it falls back on the pin, which repeats the minimap's
        // verdict.
        ComparePlace("big map", MapNavPathProvider.Instance?.CurrentTarget ?? Pin);
        if (FtueGates.IsTutorialRunning)
            ComparePlace("guide", Guided ?? Pin);
        if (now is { Kind: HudTaskKind.Mission, Mission.Status: MissionStatus.Active } && !Missions.IsSavingUp)
            CompareJournal();
        else if (now is { Kind: HudTaskKind.Contract, Contract: { stage: ContractDeliveryTask.Stage.Tracked, contract: { } contract } })
            CompareContracts(contract.NpcId, now.Haul);
    }

    private void CompareJournal()
    {
        if (Missions.GetClaimableCount() > 0)
            return;
        MissionJournalPanelUI.Instance!.Open();
        var title = MissionJournalWindowUI.Instance!.detail.titleText.Text;
        Compare("journal", title == Card.titleText.Text, title);
        CloseWindows();
    }

    /// <summary>At the customer and at the warehouse it speaks of what is there.</summary>
    private void CompareContracts(string customer, HaulStep way)
    {
        // Only a fetch from somewhere other than the warehouse is compared, and only while nothing
        // can be delivered yet.
        if (way is not { What: HaulStep.Kind.Fetch, From: not HaulPlace.Warehouse } || Contracts.CountDeliverableUnits(customer) > 0)
            return;
        ContractDialogPanelUI.TryOpenJournal(customer);
        var status = ContractDialogPanelUI.Instance!.statusText.Text;
        Compare("contract's window", status == way.Text, status);
        CloseWindows();
    }

    /// <summary>
    /// Two missing places agree, one missing doesn't. Otherwise 39 metres apart is the same place
    /// and 40 is not.
    /// </summary>
    private void ComparePlace(string voice, Node? place) => Compare(voice, IsSamePlace(HudTaskFocus.Now.Target, place), NameOf(place));

    private void Compare(string voice, bool isSame, string said)
    {
        if (!isSame)
            Suspect("two voices", $"{HudTaskFocus.Now.Text} at {NameOf(HudTaskFocus.Now.Target)} is meant, and the {voice} says {said}");
    }
}
