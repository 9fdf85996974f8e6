namespace Quarnby.Engine;

public sealed class Button : Control, IHearsTap
{
    /// <summary>Raised for each click on any button, after its own listeners.</summary>
    public static event Action<Button>? AnyClicked;

    /// <summary>A copy of the button begins without listeners.</summary>
    public event Action? Clicked;

    /// <summary>Does what a click does, if the button can be used.</summary>
    public void Click()
    {
        if (!IsUsable)
            return;
        Clicked.Raise();
        AnyClicked.Raise(this);
    }

    void IHearsTap.Tapped(PointerEvent pointer)
    {
        if (pointer.Button == 0)
            Click();
    }

    protected internal override void Confirm() => Click();

    internal static void Reset() => AnyClicked = null;
}
