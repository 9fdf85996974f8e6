using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The pieces of the port's paper cards.</summary>
internal static class PortElements
{
    public static Label Title(float size = 22) => Text("", size, Theme.Ink, FontWeight.Bold);

    public static Label Remark(float size = 18) => Text("", size, Theme.Ink2);

    public static Label Face(string key, float size = 20) => Words(key, size, Theme.Ink, FontWeight.SemiBold);

    public static Image GoodPicture(float size) => Picture(size, size).But(static picture => picture.KeepsAspect = true);

    public static Rectangle GoodTile(float size, out Image picture) =>
        Area(GoodPicture(size - 4).At(Anchor.Centre).Out(out picture)).Size(size, size).On(Theme.Page, Theme.Corners.Tile);

    public static Rectangle SignTile(string icon, float size) =>
        Area(Icon(icon, size * 0.55f, Theme.Ink2).At(Anchor.Centre)).Size(size, size).On(Theme.Page, Theme.Corners.Tile);

    public static Image PaperBar(Color color, out Image fill) => Bar(8, color, out fill, Theme.Idle);

    /// <summary>Makes a paper card of a widget, with its lines below each other.</summary>
    public static T AsColumn<T>(this T card, float gap, params ReadOnlySpan<Component?> lines)
        where T : Widget =>
        card.With((Column column) => (column.Spacing, column.ExpandsWidth) = (gap, true))
            .But(static c => c.Get<Column>()!.Padded(16))
            .Holding(lines)
            .OnPaper();

    /// <summary>Lines that take the rest of their row.</summary>
    public static Column Lines(float gap, params ReadOnlySpan<Component?> lines) => Column(gap, lines).Width(0).Grow();

    public static Row OrderPrice(out Label amount) => Row(4, Icon("order", 26), Amount("0", 22, Theme.Ink).Out(out amount));

    public static Row GemPrice(out Label amount) => GemChip().Holding(Amount("0", 20).Out(out amount));

    /// <summary>On a gold button the ingot needs a dark ground.</summary>
    public static Row GemChip() => Row(4, Icon("ingot", 24)).Padded(new(8, 0)).Height(32).On(Theme.TabOff, Theme.Corners.KeyCap);

    /// <summary>Its words are set by the rules.</summary>
    public static Button WordedButton(ButtonStyle style, float height, out Label words, params ReadOnlySpan<Component?> prices)
    {
        words = Text("", 20, Theme.Ink, FontWeight.SemiBold).Centred().Wrapping(2).Width(0).Grow();
        return Pressable(Row(8, words).Holding(prices).Padded(new(14, 0)).Height(height), style);
    }

    /// <summary>A video button that is lower and narrower than the usual one.</summary>
    public static RewardedButtonUI SmallVideoButton(RewardedPointId point, string key)
    {
        var button = VideoLayout.VideoButton(point, key, 48);
        (button.label!.Width(0).FontSize, button.label!.LineHeight) = (16, 1.15f);
        button.Get<Row>()!.Padded(new(12, 0, 8, 0)).Spacing = 8;
        return button.Width(0).Grow();
    }

    /// <summary>Over the whole page of a port that is closed.</summary>
    public static Column Cover(out Label text, Button? fee)
    {
        text = Text("", 26, Theme.Ink).Centred().Wrapping(7).Width(800);
        var lines = Column(24, Icon("lock", 72, Theme.Ink2), text, fee?.Width(380));
        return lines.But(static column => column.ExpandsWidth = false).Aligned(Anchor.Centre).Fill();
    }
}
