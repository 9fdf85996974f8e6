/*
 * Shows the selected candidate in full and whether he can be hired now. HireStaffPanelUI calls
 * Show at each selection and each change of money, and it also listens to the hire button, so
 * nothing here hires.
 */
namespace Quarnby;

/// <summary>Beside a list of candidates: all about the selected one, and the button that hires him.</summary>
[Unplaced("The hire panel shows candidates as cards, which say all themselves.")]
public sealed class SelectedCandidateUI : Widget
{
    public Image selectedPortrait = null!;
    public Label selectedNameText = null!,
        selectedDescriptionText = null!,
        selectedBonusText = null!,
        selectedCostText = null!,
        selectedSalaryText = null!,
        hireButtonText = null!;
    public Button hireButton = null!;

    public void Show(StaffCandidateSlotUI? slot)
    {
        // No selection hides the whole panel.
        Node.IsActive = slot is not null;
        if (slot is null || StaffManager.Instance is not { } staff)
            return;
        var candidate = slot.Candidate;
        selectedPortrait.ShowOrHide(candidate.portrait);
        selectedNameText.Text = candidate.candidateName;
        selectedDescriptionText.Text = Loc.Get(candidate.description);
        selectedBonusText.Text = StaffUiText.CandidateBonus(candidate);
        selectedCostText.Text = Loc.Get("staff_hire_cost", $"{slot.Cost:N0}");
        // Goes through the manager, so the figure shown is its answer and not the candidate's bare
        // field.
        selectedSalaryText.Text = Loc.Get("staff_salary_per_day", staff.GetCandidateSalary(candidate.salaryPerDay));
        // Set before the button's text, which is chosen by it.
        hireButton.IsInteractable = staff.CanHire(candidate);
        hireButtonText.Text = hireButton.IsInteractable ? Loc.Get("staff_hire_for", $"{slot.Cost:N0}") : WhyNot(slot);
    }

    /// <summary>
    /// The slot's own lock comes before money. Money equal to the price is enough, and without a
    /// wallet the comparison is false, so the plain hire text appears.
    /// </summary>
    private static string WhyNot(StaffCandidateSlotUI slot) =>
        slot.LockReason ?? (PlayerWallet.Instance?.Money < slot.Cost ? Loc.Get("staff_not_enough_money") : Loc.Get("staff_hire"));
}
