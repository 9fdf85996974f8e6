namespace Quarnby;

/// <summary>A candidate's card.</summary>
public sealed class StaffCandidateSlotUI : Widget
{
    public const float GateLockedAlpha = 0.6f;

    public AlphaGroup group = null!;
    public Image portrait = null!;
    public Label nameText = null!,
        bonusText = null!,
        extraText = null!,
        descriptionText = null!,
        salaryText = null!,
        lockText = null!,
        hireButtonText = null!;
    public Button hireButton = null!;

    /// <summary>In the hire button's place, so that a gamepad gets to this card too.</summary>
    public Button lockButton = null!;
    public Color affordableColor = new(0.96f, 0.77f, 0.33f),
        unaffordableColor = new(0.84f, 0.83f, 0.8f),
        affordableLabelColor = new(0.12f, 0.15f, 0.2f),
        unaffordableLabelColor = new(0.36f, 0.37f, 0.39f);

    public StaffCandidate Candidate { get; private set; } = null!;

    /// <summary>After the class's discount.</summary>
    public int Cost { get; private set; }

    /// <summary>Of a driver whom an unlock still holds back.</summary>
    public string? LockReason { get; private set; }
    public Button HireButton => hireButton;

    private Action<StaffCandidateSlotUI>? _onHire;

    protected override void Prepare()
    {
        hireButton.Clicked += AskToHire;
        lockButton.Clicked += AskToHire;
    }

    public void SetupCard(StaffCandidate candidate, StaffManager staff, Action<StaffCandidateSlotUI> onHire)
    {
        if (candidate != Candidate)
            portrait.ShowOrHide(null);
        (Candidate, _onHire) = (candidate, onHire);
        var driver = candidate as DriverCandidate;
        Cost = staff.GetAdjustedHireCost(candidate.hireCost);
        LockReason =
            driver is null || staff.IsDriverCandidateUnlocked(driver) ? null : SystemUnlockManager.GetLockReason(driver.requiredUnlockId);
        Node.Name = candidate.candidateId;
        nameText.Text = candidate.candidateName;
        bonusText.Text = BonusOf(candidate);
        extraText.ShowOrHide(StaffUiText.SpeedLine(driver?.deliverySpeedMultiplier ?? 1));
        descriptionText.ShowOrHide(Loc.Get(candidate.description));
        salaryText.Text = Loc.Get("staff_salary_per_day", staff.GetCandidateSalary(candidate.salaryPerDay));
        SetGateLocked(LockReason is not null);
    }

    public void ShowPortrait() => portrait.ShowLate(Candidate, () => Candidate.portrait);

    /// <summary>The button can be pressed either way, and then names what is lacking.</summary>
    public void SetHireState(bool affordable)
    {
        hireButton.BaseColor = affordable ? affordableColor : unaffordableColor;
        hireButtonText.Show(
            Loc.GetOr("mgmt_hire_btn", "Нанять · ${0}", $"{Cost:N0}"),
            affordable ? affordableLabelColor : unaffordableLabelColor
        );
    }

    public void SetFtueLocked(bool locked)
    {
        FtueHudLock.Apply(Node, locked);
        hireButton.IsInteractable = !locked;
    }

    private void AskToHire() => _onHire?.Invoke(this);

    private void SetGateLocked(bool locked)
    {
        group.Alpha = locked ? GateLockedAlpha : 1;
        (lockButton.Node.IsActive, hireButton.Node.IsActive) = (locked, !locked);
        lockText.Text = LockReason ?? "";
    }

    private static string BonusOf(StaffCandidate candidate) =>
        candidate switch
        {
            DriverCandidate driver => Loc.Get("staff_income_per_day", driver.passiveIncomePerDay),
            FinancierCandidate financier => Loc.Get(financier.bonusDescription, financier.bonusValue),
            SalesManagerCandidate seller => Loc.GetOr(
                "staff_salesmanager_bonus",
                "Шанс сделки: {0:0}% / {1:0}%{2}",
                seller.baseAvgChance,
                seller.baseGoodChance,
                seller.isSenior ? Loc.GetOr("staff_salesmanager_senior_suffix", " + 2-й слот сделок") : ""
            ),
            _ => Loc.Get(candidate.bonusDescription),
        };
}
