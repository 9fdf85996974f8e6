namespace Quarnby;

/// <summary>Tells the player on return what each rig earned meanwhile, and pays it out.</summary>
public sealed class OfflineIncomePanelUI : Component
{
    public Node? panelRoot;
    public Label? timeText,
        totalText;
    public Button? collectButton,
        closeButton;

    /// <summary>Hidden; each rig gets a copy of it.</summary>
    public OfflineRigRowUI? rowTemplate;

    private readonly List<OfflineRigRowUI> _rows = [];

    private OfflineIncomeManager? _income;

    protected override void Created()
    {
        panelRoot?.IsActive = false;
        collectButton?.Clicked += Collect;
        closeButton?.Clicked += Close;
    }

    protected override void Started()
    {
        _income = OfflineIncomeManager.Instance;
        if (_income is not null)
            _income.OnReported += Open;
    }

    protected override void Destroyed()
    {
        if (_income is not null)
            _income.OnReported -= Open;
    }

    public void Open()
    {
        if (_income.Live is not { PendingMoney: > 0 } income)
            return;
        timeText?.Text =
            income.ReportedSeconds > 0
                ? Loc.Get("offline_income_time", income.ReportedSeconds / 3600, income.ReportedSeconds / 60 % 60)
                : "";
        totalText?.Text = Loc.Get("offline_income_total", income.PendingMoney);
        ShowRigs(income.Report);
        panelRoot?.IsActive = true;
    }

    public void Close() => panelRoot?.IsActive = false;

    private void Collect()
    {
        _income.Live?.Collect();
        Close();
    }

    private void ShowRigs(IReadOnlyList<OfflineRigReport> rigs)
    {
        if (rowTemplate is null)
            return;
        while (_rows.Count < rigs.Count)
            _rows.Add(rowTemplate.Node.Copy(rowTemplate.Node.Parent).Get<OfflineRigRowUI>()!);
        for (var i = 0; i < _rows.Count; i++)
        {
            _rows[i].Node.IsActive = i < rigs.Count;
            if (i < rigs.Count)
                _rows[i].Show(rigs[i]);
        }
    }
}
