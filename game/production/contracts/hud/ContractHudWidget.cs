namespace Quarnby;

/// <summary>Shows the tracked contract, or else the first that runs. Put away, it comes back with the next change.</summary>
public sealed class ContractHudWidget : Widget
{
    private const float RefreshInterval = 0.5f;

    public Node widgetRoot = null!;
    public ContractHudEntry entry = null!;
    public Button closeButton = null!;
    public Button openButton = null!;

    /// <summary>Holds the card and the open button, and takes no room in the dock while there is no contract.</summary>
    public Node dockItem = null!;

    private bool _userHidden;
    private float _refreshTimer;

    protected override void Prepare()
    {
        Listen(closeButton.Clicked, () => _userHidden = true);
        Listen(openButton.Clicked, () => _userHidden = false);
    }

    protected override void Started()
    {
        var contracts = ContractManager.Instance;
        Listen(contracts?.OnContractAccepted, ComeBack);
        Listen(contracts?.OnContractClaimed, ComeBack);
        Listen(contracts?.OnContractFailed, ComeBack);
        Listen(contracts?.OnTrackedChanged, ComeBack);
    }

    protected override void Frame()
    {
        var shown = FindShown();
        dockItem.IsActive = shown is not null;
        if (shown is null)
            return;
        (widgetRoot.IsActive, openButton.Node.IsActive) = (!_userHidden, _userHidden);
        if (shown != entry.TrackedContract)
            entry.SetTrackedContract(shown);
        if ((_refreshTimer += Time.RealDelta) < RefreshInterval)
            return;
        _refreshTimer = 0;
        entry.Refresh();
    }

    private static ContractRuntime? FindShown() =>
        ContractManager.Instance is { IsInitialized: true, ActiveContracts: [var first, ..] } contracts
            ? contracts.GetTrackedContract() ?? first
            : null;

    private void ComeBack(object whatever) => _userHidden = false;
}
