using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What the screens of both games are made of.</summary>
internal static class CasinoPanelParts
{
    public const float ActionHeight = 96;
    private const float ChipSize = 92;

    /// <param name="middle">In the header, after the title.</param>
    public static Node Screen<TPanel, TTable>(
        CasinoPanel<TPanel, TTable> ui,
        Label title,
        Component? middle,
        Label stake,
        string leaveKey,
        params ReadOnlySpan<Component?> body
    )
        where TPanel : CasinoPanel<TPanel, TTable>
        where TTable : Component
    {
        ui.backdrop = Picture(0, 0, ui.feltColor).Named("Backdrop").Fill().But(static image => image.CatchesTaps = true);
        ui.phaseText = Text("", 30, weight: FontWeight.SemiBold).Named("Phase").Centred().Grow();
        var balance = BalanceChip("chip", out var chips).Named("Balance");
        chips.With(static (ChipsBalanceText text) => text.withLabel = true).Color = Theme.Gold;
        var close = Button(ButtonStyle.Danger, leaveKey, height: 64)
            .Named("Close")
            .MinWidth(170)
            .WithKey(Key.Escape, Key.GamepadEast, isHintOnly: true);
        var header = Row(24, title.Named("Title"), middle, ui.phaseText, stake, balance, close)
            .Padded(new(Theme.ScreenEdge, 0))
            .Named("Header")
            .On(Theme.Panel)
            .Spanning(0, 0.905f, 1, 1);
        var table = Area().Holding(body).Fill();
        var window = Framed(Area(ui.backdrop, table, header).Named("Table").Fill(), title, close).But(frame => frame.body = table);
        return ui.Around(window).Node;
    }

    /// <summary>The limits, and the keys that no button shows.</summary>
    public static Row Footer(out Label limits, out Label keys) =>
        Row(
                24,
                Text("", 18, Theme.Text2OverWorld).Named("Limits").Grow().Out(out limits),
                Text("", 18, Theme.Text2OverWorld).Named("KeyHints").Out(out keys)
            )
            .Padded(new(Theme.ScreenEdge, 0))
            .Spanning(0, 0, 1, 0.04f);

    public static Row Chips(out RowList<ChipButton> chips)
    {
        var rim = ChipFace(ChipSize, Color.White, out var marks)
            .But(static image => (image.CatchesTaps, image.Shadow) = (true, Theme.ButtonShadow));
        var disc = Disc(0.62f * ChipSize, Color.White).At(Anchor.Centre);
        var value = Middle("Value", 24, Color.White);
        var button = rim.Holding(disc, value).Add<Button>(static b => b.Tints = Tints.None);
        chips = new(
            button.Add<ChipButton>(chip =>
            {
                (chip.button, chip.rim, chip.disc) = (button, rim, disc);
                (chip.value, chip.marks) = (value, marks);
            })
        );
        return Row(18, chips.Template).Named("Chips");
    }

    /// <summary>A disc with spots on its edge and a ring around its inlay.</summary>
    public static Image ChipFace(float size, Color color, out Image[] marks)
    {
        var ink = Color.White.WithAlpha(0.85f);
        var ring = Picture(0.68f * size, 0.68f * size, ink)
            .At(Anchor.Centre)
            .But(r => (r.FillKind, r.BorderWidth) = (ImageFill.Ring, size / 40));
        marks = [ring, .. Enumerable.Range(0, 6).Select(EdgeSpot)];
        return Disc(size, color).Holding(marks);

        Image EdgeSpot(int i)
        {
            var spot = Picture(0.17f * size, 0.09f * size, ink, 2).At(Anchor.Centre);
            spot.Rect.Position = Prints.Toward(60 * i) * 0.435f * size;
            spot.Rect.Angle = -60 * i;
            return spot;
        }
    }

    public static Image Disc(float size, Color color) => Picture(size, size, color, Theme.Corners.Round);

    /// <summary>A value in the middle of what holds it.</summary>
    public static Label Middle(string name, float size, Color color) =>
        Amount("", size, color).Named(name).Centred().Fill().But(static text => text.HeightAlign = TextHeightAlign.Middle);

    public static Button Action(string name, ButtonStyle style, string key, Key keyboard, Key gamepad, float share = 1) =>
        Button(style, key, height: ActionHeight).Named(name).Grow(share).Keyed(keyboard, gamepad);
}
