namespace Quarnby;

/// <summary>The way to all that has no key of its own: a button for each thing that can be done now.</summary>
public sealed class PhoneStripUI : WindowPanel<PhoneStripUI>
{
    private const int MostColumns = 8,
        FewestColumns = 4;

    public Grid Buttons = null!;

    /// <summary>What the window, which grows with the buttons, needs beside them.</summary>
    public Vector2 Margin;

    private readonly List<(Button Button, StripEntry Entry)> _entries = [];

    protected override void Frame()
    {
        if (IsOpen)
            ShowWhatApplies();
    }

    public void Add(Button button, StripEntry entry)
    {
        _entries.Add((button, entry));
        button.Clicked += () =>
        {
            Close();
            entry.Press();
        };
    }

    public void Open()
    {
        ShowWhatApplies();
        ShowWindow();
        StartKeysAt(_entries.Find(static e => e.Button.Node.IsActive).Button);
    }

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
        window.card.ExtraSize = (cells * (Buttons.CellSize + Buttons.Spacing)) - Buttons.Spacing + Margin;
    }
}
