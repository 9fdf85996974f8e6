namespace Quarnby;

/// <summary>
/// Lets a gamepad reach for a card that lies over the windows: Select takes it in hand, then cross or stick choose an answer, and
/// the button that closes windows lets go of it.
/// </summary>
public sealed class CardGrip : Component
{
    /// <summary>Where the selection begins.</summary>
    public Button start = null!;

    /// <summary>Shows the button that takes the card.</summary>
    public Node cap = null!;

    private Modal _hand = null!;
    private AlphaGroup _group = null!;

    protected override void Created()
    {
        _group = Node.GetOrAdd<AlphaGroup>();
        _hand = Node.Add<Modal>(hand => (hand.IsEnabled, hand.CloseRequested) = (false, LetGo));
    }

    protected override void Deactivated() => LetGo();

    public void Offer(bool isInReach, bool isSettled)
    {
        _group.CatchesTaps = isSettled;
        cap.IsActive = isInReach && !_hand.IsEnabled && Input.Device == InputDevice.Gamepad;
        if (!cap.IsActive || !Input.Take(Key.GamepadSelect))
            return;
        _hand.IsEnabled = true;
        Interface.Selected = start;
    }

    private void LetGo() => _hand.IsEnabled = false;
}
