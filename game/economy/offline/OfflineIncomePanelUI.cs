namespace Quarnby;

/// <summary>Tells the player on return what each rig earned meanwhile, and pays it out.</summary>
public sealed class OfflineIncomePanelUI : WindowPanel
{
    public Label timeText = null!;
    public Label missedText = null!;
    public Label neglectedText = null!;
    public Label totalText = null!;
    public Button collectButton = null!;
    public RewardedButtonUI doubleButton = null!;
    public RowList<OfflineRigRowUI> rows = null!;

    protected override void Prepare()
    {
        Listen(collectButton.Clicked, () => Collect(doubled: false));
        doubleButton.Bind(() => Collect(doubled: true), null);
    }

    protected override void Started() => Listen(OfflineIncomeManager.Instance?.OnReported, OpenUnlessGuided);

    public void Open()
    {
        if (OfflineIncomeManager.Instance is not { PendingMoney: > 0 } income)
            return;
        timeText.Text =
            income.ReportedSeconds > 0
                ? Loc.Get("offline_income_time", income.ReportedSeconds / 3600, income.ReportedSeconds / 60 % 60)
                : "";
        missedText.ShowOrHide(income.MissedMoney > 0 ? Loc.Get("offline_income_missed", income.MissedMoney) : null);
        var neglected = income.Report.Count(static rig => rig.WasNeglected);
        neglectedText.ShowOrHide(neglected > 0 ? Loc.Get("offline_income_neglected", neglected) : null);
        totalText.Text = Loc.Get("offline_income_total", income.PendingMoney);
        doubleButton.SetLabelOverride(Loc.Get("offline_income_double", 2L * income.PendingMoney));
        rows.Show(income.Report, static (row, rig) => row.Show(rig));
        ShowWindow();
        StartKeysAt(collectButton);
    }

    /// <summary>The guide's first steps are not interrupted; the HUD's chip leads here meanwhile and afterwards.</summary>
    private void OpenUnlessGuided()
    {
        if (FtueGates.IsCoreAhead)
            return;
        Open();
        window.modal.LetKeysRest();
    }

    private void Collect(bool doubled)
    {
        OfflineIncomeManager.Instance?.Collect(doubled);
        Close();
    }
}
