namespace Quarnby;

/// <summary>Lifts the toast out of the way while one of these plates is shown in its place.</summary>
public sealed class RaisesToast : Component
{
    public Node[] plates = [];
    public float units;

    private readonly Subscriptions _whileShown = new();
    private bool _isRaised;

    protected override void Frame()
    {
        var isShown = Array.Exists(plates, static plate => plate.IsActiveInTree);
        if (isShown == _isRaised)
            return;
        _isRaised = isShown;
        if (isShown)
            HudHintToastUI.RaiseDuring(_whileShown, units);
        else
            _whileShown.LeaveAll();
    }

    protected override void Deactivated()
    {
        _whileShown.LeaveAll();
        _isRaised = false;
    }
}
