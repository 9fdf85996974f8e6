/*
 * Shows construction progress and a button that finishes the work for gems. The slot pushes
 * progress, name and cost in through the setters, while Frame eases the bar towards the last
 * progress given. A click goes back to the slot, which does the speeding up.
 */
namespace Quarnby;

/// <summary>The bar above a building site, with the price of finishing it now. Its slot drives it.</summary>
public sealed class ConstructionProgressUI : Widget
{
    public Node? root;
    public Image progressFill = null!;
    public Label progressText = null!,
        buildingNameText = null!,
        speedUpCostText = null!;
    public Button speedUpButton = null!;
    public bool showPercentage = true;
    public string progressFormat = "{0:P0}";
    public float fillSpeed = 5;
    public bool autoBillboard = true;
    public Billboard.Mode billboardMode = Billboard.Mode.LockYAxis;

    private BuildingSlot? _buildingSlot;
    /// <summary>
    /// Below the valid range, so that even a first progress of 0 counts as a change and writes the
    /// text; the bar treats it as 0.
    /// </summary>
    private float _targetProgress = -1;
    private int _lastDisplayedCost = -1;

    protected override void Prepare()
    {
        if (autoBillboard)
            Billboard.Ensure(Node, billboardMode);
        Listen(speedUpButton.Clicked, SpeedUp);
    }

    /// <summary>
    /// The bar jumps to its target when shown, rather than sliding up from an outdated fill.
    /// </summary>
    protected override void Activated() => progressFill.FillAmount = MathF.Max(0, _targetProgress);

    protected override void Frame()
    {
        var behind = MathF.Max(0, _targetProgress) - progressFill.FillAmount;
        if (MathF.Abs(behind) > 0.001f)
            progressFill.FillAmount += behind * Maths.FrameShare(fillSpeed, Time.Delta);
    }

    /// <summary>
    /// The slot is forgotten here, so SetBuildingSlot is needed again before the button can work
    /// after a new activation.
    /// </summary>
    protected override void Deactivated() => _buildingSlot = null;

    public void SetProgress(float progress)
    {
        progress = Maths.Clamp01(progress);
        // Compared after clamping, so repeated values, or 1.2 after 1, don't format the text
        // again.
        if (progress == _targetProgress)
            return;
        _targetProgress = progress;
        if (showPercentage)
            progressText.Text = string.Format(null, progressFormat, Percents.ToWhole(progress));
    }

    public void SetBuildingName(string name) => buildingNameText.Text = name;

    public void SetVisible(bool isVisible) => (root.Live ?? Node).IsActive = isVisible;

    public void SetBuildingSlot(BuildingSlot? slot)
    {
        _buildingSlot = slot;
        // The button is shown only if the slot is already under construction at this call; later
        // changes need another call.
        speedUpButton.Node.IsActive = slot is { IsBuilding: true };
    }

    public void UpdateSpeedUpCost(int cost)
    {
        // The gems change without the price.
        if (PlayerWallet.Instance is { } wallet)
            speedUpButton.IsInteractable = wallet.HasGems(cost);
        if (cost == _lastDisplayedCost)
            return;
        _lastDisplayedCost = cost;
        speedUpCostText.Text = $"{cost}";
    }

    private void SpeedUp()
    {
        if (_buildingSlot.Live is { IsBuilding: true } slot)
            slot.TrySpeedUpWithGems();
        else
            Log.Warning("[ConstructionProgressUI] Нет активного строительства для ускорения");
    }
}
