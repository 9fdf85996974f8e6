namespace Quarnby.Engine;

public sealed class Button : Control, IHearsTap
{
    /// <summary>Raised for each click on any button, after its own listeners.</summary>
    public static Signal<Button> AnyClicked { get; } = new();

    /// <summary>A copy of the button begins without listeners.</summary>
    public Signal Clicked { get; } = new();

    /// <summary>What it acts on, where that changes without its words: the thing that is near, or whoever moves up in a list.</summary>
    public object? Subject { get; set; }

    /// <summary>Does what a click does, if the button can be used.</summary>
    public void Click()
    {
        if (!IsUsable)
            return;
        Clicked.Raise();
        AnyClicked.Raise(this);
    }

    /// <summary>By a key of its own.</summary>
    public void Press(Key key)
    {
        if (!DoublePress.Misses(Node, key))
            Click();
    }

    void IHearsTap.Tapped(PointerEvent pointer)
    {
        if (pointer.Button == 0)
            Click();
    }

    protected internal override void Confirm() => Click();
}
