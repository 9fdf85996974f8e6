namespace Quarnby;

/// <summary>− and + and the triggers press the two buttons of an amount, again and again while they are held.</summary>
public sealed class AmountKeys : Widget
{
    public Button less = null!;
    public Button more = null!;

    private KeyRepeat _repeat;

    /// <summary>A trigger may still be down from driving up.</summary>
    private bool _waitsForRelease;

    protected override void Activated() => _waitsForRelease = WindowKeys.HeldAmount != 0;

    protected override void Frame()
    {
        var direction = WindowKeys.HeldAmount;
        _waitsForRelease &= direction != 0;
        if (_repeat.Fires(direction != 0 && !_waitsForRelease && Modal.LetsKeysReach(Node)))
            (direction < 0 ? less : more).Click();
    }
}
