namespace Quarnby;

/// <summary>What the HUD's small card says of one contract.</summary>
public sealed class ContractHudEntry : HudEntryBase
{
    public Image progressFill = null!;
    public Label titleText = null!;
    public Label progressText = null!;

    /// <summary>Where to go now.</summary>
    public Label timerText = null!;

    /// <summary>The maps lead there.</summary>
    public Node mapMark = null!;
    public Label rewardText = null!;
    public Image typeIndicator = null!;
    public float fillSmoothSpeed = 8;

    private (ContractDeliveryTask.State Task, int Delivered, ContractStatus Status, Node? Marked)? _shown;

    public ContractRuntime? TrackedContract { get; private set; }
    public override bool IsActive => TrackedContract?.Status is ContractStatus.Active or ContractStatus.Completed;

    protected override void Prepare() => Listen(LocalizationManager.OnLanguageChanged, Redraw);

    protected override void Frame()
    {
        if (TrackedContract?.Progress01 is { } progress && MathF.Abs(progress - progressFill.FillAmount) > 0.001f)
            progressFill.FillAmount += (progress - progressFill.FillAmount) * Maths.Clamp01(fillSmoothSpeed * Time.Delta);
    }

    public void SetTrackedContract(ContractRuntime? contract)
    {
        TrackedContract = contract;
        progressFill.FillAmount = 0;
        Redraw();
    }

    public override void Refresh()
    {
        if (TrackedContract is not { } contract)
            return;
        var (task, marked) = (ContractDeliveryTask.GetState(contract), MinimapUI.Instance?.GetDynamicMarkerTarget());
        if (_shown == (task, contract.DeliveredTotal, contract.Status, marked))
            return;
        _shown = (task, contract.DeliveredTotal, contract.Status, marked);
        mapMark.IsActive = marked is not null && marked == ContractDeliveryTask.GetTarget(task);
        titleText.Text = contract.Data.LocalizedTitle;
        rewardText.Text = ContractLines.Pay(contract.Data);
        progressText.Text = ContractLines.Progress(contract);
        progressFill.Color = typeIndicator.Color = ContractLines.ColorOf(contract);
        timerText.Text =
            contract.Status == ContractStatus.Completed ? ContractLines.TurnInAt(contract) : ContractDeliveryTask.BuildObjective(task);
    }

    private void Redraw()
    {
        _shown = null;
        Refresh();
    }
}
