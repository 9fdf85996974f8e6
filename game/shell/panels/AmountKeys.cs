namespace Quarnby;

/// <summary>− and + and the triggers press the two buttons of an amount, again and again while they are held.</summary>
public sealed class AmountKeys : Widget
{
    public Button less = null!;
    public Button more = null!;

    private KeyRepeat _repeat;

    protected override void Frame()
    {
        var direction = WindowKeys.HeldAmount;
        if (_repeat.Fires(direction != 0 && Modal.LetsKeysReach(Node)))
            (direction < 0 ? less : more).Click();
    }
}
