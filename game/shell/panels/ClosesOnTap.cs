namespace Quarnby;

/// <summary>On the dimmed ground around a window: a click there closes it. Clicks on the window itself don't count.</summary>
public sealed class ClosesOnTap : Component, IHearsTap
{
    public Modal? Window { get; set; }

    public void Tapped(PointerEvent pointer)
    {
        if (pointer.Button == 0 && pointer.Over == Node && pointer.PressedNode == Node)
            Window.Live?.RequestClose();
    }
}
