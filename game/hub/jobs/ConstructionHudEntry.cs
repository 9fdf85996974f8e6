namespace Quarnby;

/// <summary>A building that rises, and the price of finishing it at once.</summary>
public sealed class ConstructionHudEntry : TimedJobEntry
{
    public Label buildingNameText = null!,
        speedUpCostText = null!;
    public Button speedUpButton = null!;

    private Shown<int> _lastDisplayedCost;

    public BuildingSlot Slot { get; private set; } = null!;
    public override bool IsActive => IsStillBuilding();

    protected override float Progress => Slot.ConstructionProgress;
    protected override float Remaining => Slot.RemainingMinutes * GameTimeManager.REAL_SECONDS_PER_MINUTE;

    protected override void Prepare() => Listen(speedUpButton.Clicked, SpeedUp);

    public void Setup(BuildingSlot slot)
    {
        Slot = slot;
        Redraw();
    }

    public bool IsStillBuilding() => Slot.Live is { IsBuilding: true };

    public override void Refresh()
    {
        base.Refresh();
        var cost = Slot.SpeedUpGemCost;
        if (_lastDisplayedCost.Changes(cost))
            speedUpCostText.Text = $"{cost}";
        speedUpButton.IsInteractable = PlayerWallet.Instance?.HasGems(cost) ?? true;
    }

    protected override void ShowAnew()
    {
        base.ShowAnew();
        buildingNameText.Text = Loc.Get(Slot.BuildingData?.displayName ?? "build_construction");
    }

    public void SpeedUp()
    {
        if (IsStillBuilding())
            Slot.TrySpeedUpWithGems();
    }
}
