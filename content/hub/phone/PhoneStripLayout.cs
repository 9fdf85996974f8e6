using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The phone's strip with the buttons that the folders bring by <see cref="JoinsStripAttribute"/>, and its button on the HUD.</summary>
internal static class PhoneStripLayout
{
    private const float TileWidth = 176,
        TileHeight = 148,
        Inset = 24,
        HeaderHeight = 96;

    [JoinsButtonRow(10)]
    public static Button HudButton()
    {
        var cap = KeyCap("").At(Anchor.BottomRight, -8, -14);
        // It hangs over the sky, not over a plate.
        cap.Get<Image>()!.Color = Theme.TabOff;
        var button = IconButton("phone", style: ButtonStyle.Glass).Holding(cap).Named("PhoneButton");
        button.Clicked += static () => PhoneStripUI.Instance?.Open();
        return button.With((ButtonKey k) => (k.Key, k.GamepadKey, k.Cap) = (Key.Tab, Key.GamepadStart, cap.Node));
    }

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var tiles = Grid(4, TileWidth, TileHeight, 12).Padded(Inset);
        var strip = new Node("PhoneStrip").Add<PhoneStripUI>();
        (strip.Buttons, strip.Margin) = (tiles, new(2 * Inset, (2 * Inset) + HeaderHeight));
        foreach (var entry in Entries())
        {
            tiles.Holding(Tile(entry).Out(out var tile));
            strip.Add(tile, entry);
        }
        return strip.Around(Window("phone", "phone_strip_title", tiles, header: Balance()).ClosedBy(Key.Tab, Key.GamepadStart));
    }

    private static IEnumerable<StripEntry> Entries() =>
        GameParts
            .Strip.Select(static part => (part.Place, Entry: part.Make()))
            .OrderBy(static part => part.Place)
            .ThenBy(static part => part.Entry.TextKey, StringComparer.Ordinal)
            .Select(static part => part.Entry);

    private static Button Tile(StripEntry entry)
    {
        var name = Words(entry.TextKey, 20, weight: FontWeight.SemiBold)
            .Centred()
            .But(static label => (label.Wraps, label.MaxLines, label.LineHeight) = (true, 2, 1.1f))
            .Size(TileWidth - 16, 52)
            .At(Anchor.Bottom, 0, 8);
        return Pressable(Area(Icon(entry.Icon, 52).At(Anchor.Top, 0, 28), name), ButtonStyle.Neutral, Theme.Corners.Card)
            .Named("Strip " + entry.TextKey);
    }

    private static Row Balance()
    {
        var (demand, money) = (Text("", 22, Theme.Gold, FontWeight.Bold), Amount());
        return Row(16, demand, money).Padded(new(8, 0)).With((HUDController ui) => (ui.moneyText, ui.demandText) = (money, demand));
    }
}
