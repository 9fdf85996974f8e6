namespace Quarnby;

/// <summary>The way to all that has no key of its own: a button for each thing that can be done now.</summary>
public sealed class PhoneStripUI : Manager<PhoneStripUI>
{
    private const int MostColumns = 8,
        FewestColumns = 4;

    public Node Root = null!;
    public Grid Buttons = null!;

    /// <summary>Grows with the buttons.</summary>
    public Rectangle Window = null!;

    /// <summary>What the window needs beside them.</summary>
    public Vector2 Margin;

    private readonly List<(Button Button, StripEntry Entry)> _entries = [];

    public bool IsOpen => Root.IsActive;

    protected override void Frame()
    {
        if (IsOpen)
            ShowWhatApplies();
    }

    public void Add(Button button, StripEntry entry)
    {
        _entries.Add((button, entry));
        button.Clicked = () =>
        {
            Close();
            entry.Press();
        };
    }

    public void Open()
    {
        ShowWhatApplies();
        Root.IsActive = true;
        if (Input.Device != InputDevice.Touch)
            Interface.Selected = _entries.Find(static e => e.Button.Node.IsActive).Button;
    }

    public void Close() => Root.IsActive = false;

    private void ShowWhatApplies()
    {
        var shown = 0;
        foreach (var (button, entry) in _entries)
        {
            button.Node.IsActive = entry.Applies?.Invoke() ?? true;
            shown += button.Node.IsActive ? 1 : 0;
        }
        Buttons.Columns = Math.Clamp(shown, FewestColumns, MostColumns);
        var cells = new Vector2(Buttons.Columns, Math.Max(1, (shown + Buttons.Columns - 1) / Buttons.Columns));
        Window.ExtraSize = (cells * (Buttons.CellSize + Buttons.Spacing)) - Buttons.Spacing + Margin;
    }
}
