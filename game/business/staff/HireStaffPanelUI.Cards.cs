/*
 * Fills the hire panel with candidates, or with the reason for their absence and, where one can be
 * bought, the offer of a seat. Rebuild runs the steps in order: make the slots, fit the window to
 * their number, lock them for the guide, select one and pulse its button. RefreshCardStates is the
 * lighter path: it updates affordability and the side panel without making the slots anew.
 */
namespace Quarnby;

// The cards, or the reason why there are none.
public sealed partial class HireStaffPanelUI
{
    /// <summary>
    /// The first card whose button can be used, else the seat button, else the close button.
    /// </summary>
    private Button FirstChoice =>
        slots.FirstOrDefault(static slot => slot.HireButton.IsUsable)?.HireButton
        ?? (noCandidatesActionButton.IsUsable ? noCandidatesActionButton : closeButton);

    private void Rebuild()
    {
        subtitleText.Text = Loc.GetOr("mgmt_free_seats", "Свободных мест: {0}", OfficeManager.Instance?.FreeSlots ?? 0);
        GenerateCandidateSlots();
        // With cardsInRow at 4, four cards keep the window low and a fifth makes it full. The card
        // is then shifted by half the height it lacks: 800 full and 500 low give 150, and at full
        // height 0.
        var height = slots.Count > cardsInRow ? fullHeight : lowHeight;
        window.card.ExtraSize = window.card.ExtraSize with { Y = height };
        // Its header covers that of the window below.
        window.card.Position = window.card.Position with
        {
            Y = (fullHeight - height) / 2,
        };
        // Comes before the selection because its answer decides both what is selected and what
        // pulses. When it is null, the first slot is selected and nothing pulses.
        var cheapest = ApplyFtueCandidateLock();
        SelectCandidate(cheapest ?? slots.FirstOrDefault());
        // The side panel's button goes first, since beside a list the lines have none of their
        // own.
        Pulse(cheapest is null ? null : selectedInfoRoot?.hireButton ?? cheapest.HireButton);
    }

    private void GenerateCandidateSlots()
    {
        var staff = StaffManager.Instance;
        var obstacle = FindObstacle(staff, out var sellsSeat);
        // A missing manager is itself an obstacle, so staff is not null wherever candidates are
        // asked for.
        List<StaffCandidate> candidates = obstacle is null ? staff!.GetAvailableCandidates(_currentStaffType) : [];
        // A slot with its own button hires at once; one without only becomes the selected one.
        slots.Show(candidates, (slot, candidate) => slot.Setup(candidate, staff!, slot.HasHireButton ? HireCandidate : SelectCandidate));
        candidatesContainer.Node.IsActive = candidates.Count > 0;
        noCandidatesRoot.IsActive = candidates.Count == 0;
        noCandidatesText.Text = obstacle ?? Loc.Get("staff_no_candidates");
        noCandidatesActionButton.Show(sellsSeat);
        if (sellsSeat)
            noCandidatesActionText.Text = SeatSale.Offer(OfficeManager.Instance!.WorkplaceCost);
    }

    /// <summary>Why nobody can be hired for the role, whatever the money.</summary>
    private string? FindObstacle(StaffManager? staff, out bool sellsSeat)
    {
        // Stays false on each path but the last. A role already held is reported before a full
        // office, so no seat is offered for a hire that would still be refused.
        sellsSeat = false;
        if (staff is null)
            return Loc.Get("staff_error_no_manager");
        if (staff.HolderOf(_currentStaffType) is not null)
            return AlreadyHiredText;
        if (staff.HasFreeStaffSlot())
            return null;
        if (OfficeManager.Instance is not { IsOfficeBuilt: true } office)
            return Loc.Get("staff_hire_needs_office");
        sellsSeat = office.CanPurchaseWorkplace;
        return sellsSeat ? NoSeatsText : Loc.GetOr("mgmt_hire_seats_max", "Нет свободных мест — улучшите офис");
    }

    /// <summary>
    /// Null takes the selection off all slots and hides the side panel's contents.
    /// </summary>
    private void SelectCandidate(StaffCandidateSlotUI? chosen)
    {
        _selected = chosen;
        foreach (var slot in slots)
            slot.SetSelected(slot == chosen);
        RefreshCardStates();
    }

    private void RefreshCardStates()
    {
        for (var i = 0; i < slots.Count; i++)
            slots[i].SetHireState(affordable: ManagementFeedback.Money >= slots[i].Cost);
        selectedInfoRoot?.Show(_selected);
    }

    /// <summary>The guide lets only the cheapest be hired: answers that one, and outside the guide none.</summary>
    private StaffCandidateSlotUI? ApplyFtueCandidateLock()
    {
        var isGuided = FtueGates.HireCheapestOnly(_currentStaffType);
        // Slots with a lock reason are passed over, and of equal prices the first wins. If none is
        // left the answer is null, and the loop below then locks every slot.
        var cheapest = isGuided ? slots.Where(static slot => slot.LockReason is null).MinBy(static slot => slot.Cost) : null;
        foreach (var slot in slots)
            slot.SetFtueLocked(isGuided && slot != cheapest);
        return cheapest;
    }

    /// <summary>
    /// Moves the pulse: the old button is detached first, so at most one is held here. Null only
    /// detaches.
    /// </summary>
    private void Pulse(Button? button)
    {
        if (_pulsedButton is not null)
            FtuePulse.Detach(_pulsedButton);
        _pulsedButton = button;
        if (button is not null)
            FtuePulse.Attach(FtueHighlightId.HireConfirm, button);
    }
}
