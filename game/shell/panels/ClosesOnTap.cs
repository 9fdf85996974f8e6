namespace Quarnby;

/// <summary>
/// On the dimmed ground around a window: a click there closes it, like Escape, which ends what is being typed first. Clicks on the window
/// itself don't count.
/// </summary>
public sealed class ClosesOnTap : Component, IHearsPress, IHearsTap
{
    /// <summary>The press itself takes the caret away.</summary>
    private TextInput? _typing;

    public Modal? Window { get; set; }

    public void Pressed(PointerEvent pointer) => _typing = TextInput.Focused is { IsUntouched: false } field ? field : null;

    public void Released(PointerEvent pointer) { }

    public void Tapped(PointerEvent pointer)
    {
        if (pointer.Button != 0 || pointer.Over != Node || pointer.PressedNode != Node)
            return;
        if (_typing.Live is { } field)
            field.Cancel();
        else
            Window.Live?.RequestClose();
    }
}
