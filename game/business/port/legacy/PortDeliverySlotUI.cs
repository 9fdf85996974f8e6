/*
 * Shows one delivery slot of PortManager and passes clicks back to it. Bind chooses the slot, and
 * Refresh switches between the locked, empty and cargo views. The time shown is that of the last
 * Refresh, so it moves on only when Refresh is called again.
 */
namespace Quarnby;

/// <summary>One slot of the earlier port: locked, empty, or with a parcel that is under way or waits to be claimed.</summary>
public sealed class PortDeliverySlotUI : Widget
{
    private const long AdSkipMinSeconds = 60;

    public Node lockedRoot = null!;
    public Button unlockButton = null!;
    public Label unlockLabel = null!;
    public Node emptyRoot = null!;
    public Node cargoRoot = null!;
    public Image cargoIcon = null!;
    public Label cargoText = null!;
    public Label timerText = null!;
    public Button speedUpButton = null!;
    public Button claimButton = null!;
    public RewardedButtonUI adSkipButton = null!;

    private int _slotIndex;

    protected override void Prepare()
    {
        Listen(unlockButton.Clicked, static () => PortManager.Instance?.RequestUnlockSecondSlot());
        // The index is read at the click, so after another Bind the buttons serve the new slot.
        Listen(speedUpButton.Clicked, () => PortManager.Instance?.RequestSpeedUp(_slotIndex));
        Listen(claimButton.Clicked, Claim);
        adSkipButton.Bind(() => PortManager.Instance?.ApplyAdSkip(_slotIndex), null);
    }

    public void Bind(int slotIndex)
    {
        _slotIndex = slotIndex;
        Refresh();
    }

    public void Refresh()
    {
        var port = PortManager.Instance;
        // Without a port the comparison with null is false, so the slot shows as empty. It also
        // means that isLocked implies a port, which port! below relies on.
        var isLocked = _slotIndex >= port?.SlotCount;
        var delivery = isLocked ? null : port?.GetDelivery(_slotIndex);
        lockedRoot.IsActive = isLocked;
        cargoRoot.IsActive = delivery is not null;
        emptyRoot.IsActive = !isLocked && delivery is null;
        if (isLocked)
            unlockLabel.Text = Loc.GetOr("port_unlock_slot", "Открыть за {0} слитков", port!.SecondSlotGemsCost);
        if (delivery is not null)
            ShowCargo(delivery);
    }

    private void ShowCargo(PortManager.PortDelivery delivery)
    {
        cargoIcon.ShowResource(delivery.ResourceType);
        cargoText.Text = Loc.Line($"{delivery.ResourceName} ×{delivery.RemainingToClaim}");
        timerText.Text = delivery.HasArrived
            ? Loc.GetOr("port_arrived", "Прибыл — заберите груз")
            : PortUI.FormatTimer(delivery.RemainingSeconds);
        (speedUpButton.Node.IsActive, claimButton.Node.IsActive) = (!delivery.HasArrived, delivery.HasArrived);
        // At exactly 60 seconds the button is hidden, at 61 it shows.
        adSkipButton.SetHostVisible(delivery.RemainingSeconds > AdSkipMinSeconds);
    }

    /// <summary>A refusal stands in the timer's place until the next refresh.</summary>
    private void Claim()
    {
        // After a success the text is left alone; the view follows with the next Refresh.
        if (PortManager.Instance is { } port && !port.TryClaim(_slotIndex, out _, out var error))
            timerText.Text = error;
    }
}
