namespace Quarnby;

/// <summary>One of the chips to choose from at a table.</summary>
public sealed class ChipButton : Widget
{
    private const float SelectedScale = 1.18f;

    public static readonly Color DarkInk = new(0.08f, 0.08f, 0.1f);
    public static readonly Color[] ChipPalette =
    [
        new(0.92f, 0.92f, 0.92f),
        new(0.8f, 0.16f, 0.16f),
        new(0.16f, 0.42f, 0.85f),
        new(0.14f, 0.62f, 0.3f),
        new(0.15f, 0.15f, 0.17f),
        new(0.55f, 0.24f, 0.74f),
        new(0.93f, 0.72f, 0.18f),
    ];

    public Button button = null!;
    public Image rim = null!;

    /// <summary>The inlay, which shows that the chip is chosen.</summary>
    public Image disc = null!;
    public Label value = null!;

    /// <summary>The spots and the ring on the rim.</summary>
    public Image[] marks = null!;

    private Action? _press;

    protected override void Prepare() => Listen(button.Clicked, () => _press?.Invoke());

    public void Show(int index, int amount, Color? selectedColor, Action press)
    {
        _press = press;
        Node.Name = $"Chip{index}";
        value.Text = RoulettePanelUI.CompactMoney(amount);
        var ink = index is 0 or 6 ? DarkInk : Color.White;
        value.Color = selectedColor is null ? ink : DarkInk;
        rim.Color = ChipPalette[index % ChipPalette.Length];
        disc.Color = selectedColor ?? rim.Color;
        Node.Rect.Scale = new(selectedColor is null ? 1 : SelectedScale);
        foreach (var mark in marks)
            mark.Color = ink.WithAlpha(mark.Color.A);
    }
}
