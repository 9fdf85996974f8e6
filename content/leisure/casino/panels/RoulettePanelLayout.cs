using static Quarnby.Content.CasinoPanelParts;
using static Quarnby.Content.Elements;
using static Quarnby.RouletteRules;

namespace Quarnby.Content;

/// <summary>The screen of a roulette table: the board, which gives way to the wheel while it spins.</summary>
internal static class RoulettePanelLayout
{
    private const float BoardWidth = BoardMaxX - BoardMinX,
        BoardHeight = BoardMaxY - BoardMinY,
        HalfLine = 1.5f,
        BetChip = 58;

    private static readonly Color OutsideColor = new(0.07f, 0.33f, 0.19f),
        RemoteColor = new(0.22f, 0.55f, 0.95f);

    /// <summary>Of a cell that is named by figures, which are the same in every language.</summary>
    public static string CaptionOf(RouletteSpot spot) =>
        spot.kind switch
        {
            RouletteBetKind.Straight => $"{spot.id}",
            RouletteBetKind.Column => "2:1",
            _ => $"{spot.numbers[0]}-{spot.numbers[^1]}",
        };

    [Resource(RoulettePanelUI.PrefabResourcePath)]
    private static Node Panel()
    {
        var ui = new Node("RoulettePanel").Add<RoulettePanelUI>();
        ui.totalText = Text("", 24).Named("Total");
        ui.history = new(
            Disc(44, RoulettePanelUI.RedColor)
                .Holding(Middle("Number", 21, Color.White))
                .But(static d => (d.BorderWidth, d.BorderColor) = (1, Theme.Line))
        );
        // The older ones run out of sight.
        var history = Area(Row(5, ui.history.Template).At(Anchor.Left)).Named("History").Size(488, 48).With(static (Mask _) => { });
        var title = Text("", 26, Theme.Gold, FontWeight.Bold).Wrapping(2).MaxWidth(300);
        return Screen(ui, title, history, ui.totalText, "roulette_btn_leave", Play(ui), Result(ui));
    }

    private static Rectangle Play(RoulettePanelUI ui)
    {
        ui.playersText = Text("", 22, Theme.Text2OverWorld).Named("Players").Grow();
        ui.oddsText = Text("", 24, weight: FontWeight.SemiBold).Named("Odds");
        var play = Area(
                Area(Board(ui)).Named("BoardArea").Spanning(0.012f, 0.23f, 0.988f, 0.985f),
                Row(24, ui.playersText, ui.oddsText).Spanning(0.012f, 0.18f, 0.988f, 0.225f),
                Chips(out ui.chips).Spanning(0.016f, 0.045f, 0.4f, 0.17f),
                Buttons(ui).Spanning(0.41f, 0.045f, 0.988f, 0.17f),
                Footer(out ui.limitsText, out ui.keyHintsText)
            )
            .Named("Play")
            .Spanning(0, 0, 1, 0.905f)
            .With(static (HidesWorld _) => { });
        ui.playGroup = play.Node;
        return play;
    }

    private static Row Buttons(RoulettePanelUI ui)
    {
        ui.undoButton = Action("Undo", ButtonStyle.Neutral, "roulette_btn_undo", Key.Z, Key.GamepadWest);
        ui.clearButton = Action("Clear", ButtonStyle.Neutral, "roulette_btn_clear", Key.Backspace, Key.None);
        ui.rebetButton = Action("Rebet", ButtonStyle.Neutral, "roulette_btn_rebet", Key.R, Key.None);
        ui.doubleButton = Action("Double", ButtonStyle.Neutral, "roulette_btn_double", Key.X, Key.None);
        ui.spinLabel = Text("", 30, weight: FontWeight.SemiBold).Named("Label");
        ui.spinButton = Button(ButtonStyle.Accent, ActionHeight, ui.spinLabel).Named("Spin").Grow(2).Keyed(Key.Space, Key.GamepadNorth);
        return Row(14, ui.undoButton, ui.clearButton, ui.rebetButton, ui.doubleButton, ui.spinButton).Named("Buttons");
    }

    private static Rectangle Board(RoulettePanelUI ui)
    {
        ui.spots = [.. Spots.Select(spot => Target(spot, ui.winColor))];
        ui.previewChip = ChipFace(BetChip, Color.White.WithAlpha(0.4f), out _).Named("Preview").At(Anchor.Centre).Hidden().Rect;
        return Area(Lines(0, BoardMaxX - 1, BoardMaxY), Lines(BoardMinX, BoardMaxX, 3))
            // Lines and corners lie in front, or no press would reach them.
            .Holding([.. ui.spots.OrderBy(static target => !Spots[target.spotId].isCell)])
            .Holding(ui.previewChip)
            .Named("Board")
            .At(Anchor.Centre)
            .With(static (AspectFitter fitter) => (fitter.Aspect, fitter.Fit) = (BoardWidth / BoardHeight, AspectFit.InsideParent));
    }

    /// <summary>A pale ground that shows between the cells.</summary>
    private static Image Lines(float left, float right, float bottom) =>
        Picture(0, 0, Color.Hex("#E9E3D2")).OnBoard(left, 0, right, bottom, inset: -HalfLine);

    private static Image OnBoard(this Image image, float left, float top, float right, float bottom, float inset)
    {
        image.Spanning(
            (left - BoardMinX) / BoardWidth,
            1 - (bottom / BoardHeight),
            (right - BoardMinX) / BoardWidth,
            1 - (top / BoardHeight)
        );
        image.Rect.SetOffsets(new(inset), new(-inset));
        return image;
    }

    private static RouletteSpotUI Target(RouletteSpot spot, Color chipColor)
    {
        var color =
            !spot.isCell ? Color.White.WithAlpha(0)
            : spot.inside ? RoulettePanelUI.ColorOf(spot.id)
            : OutsideColor;
        var target = Picture(0, 0, color)
            .Named($"Spot{spot.id}_{spot.kind}")
            .OnBoard(
                spot.cx - (spot.w / 2),
                spot.cy - (spot.h / 2),
                spot.cx + (spot.w / 2),
                spot.cy + (spot.h / 2),
                spot.isCell ? HalfLine : 0
            )
            .But(static image => image.CatchesTaps = true)
            .Add<RouletteSpotUI>();
        (target.spotId, target.background) = (spot.id, target.Get<Image>()!);
        target.button = target.Add<Button>(static button => button.Tints = Tints.None);
        if (spot.isCell)
            AddCaption(target, spot);

        target.badgeText = Middle("Amount", 19, ChipButton.DarkInk);
        var badge = Disc(BetChip, chipColor)
            .But(static chip => (chip.BorderWidth, chip.BorderColor, chip.Shadow) = (5, Color.White, Theme.ButtonShadow));
        target.badge = badge.Named("Badge").At(Anchor.Centre).Holding(target.badgeText).Hidden().Node;
        target.remoteText = Middle("Count", 16, Color.White);
        var remote = Disc(28, RemoteColor).Named("Remote").At(Anchor.TopRight, spot.isCell ? 4 : -6, spot.isCell ? 4 : -6);
        target.remoteMark = remote.Holding(target.remoteText).Hidden().Node;
        return target.Holding(badge, remote);
    }

    private static void AddCaption(RouletteSpotUI target, RouletteSpot spot)
    {
        var hasDiamond = spot.kind is RouletteBetKind.Red or RouletteBetKind.Black;
        var label = spot.kind switch
        {
            RouletteBetKind.Red => Words("roulette_red", 24),
            RouletteBetKind.Black => Words("roulette_black", 24),
            RouletteBetKind.Even => Words("roulette_even", 32),
            RouletteBetKind.Odd => Words("roulette_odd", 32),
            _ => Text(CaptionOf(spot), spot.inside ? 44 : 32),
        };
        (label.Weight, label.HeightAlign) = (FontWeight.Bold, TextHeightAlign.Middle);
        target.label = label.Named("Label").Centred().Fill(hasDiamond ? new(6, 90, 6, 0) : new Insets(6));
        target.Holding(label);
        if (!hasDiamond)
            return;
        var diamond = Picture(54, 54, RoulettePanelUI.ColorOf(spot.numbers[0]), 4).At(Anchor.Centre);
        (diamond.Rect.Position, diamond.Rect.Angle) = (new(0, 16), 45);
        target.Holding(diamond.But(static d => (d.BorderWidth, d.BorderColor) = (2, Color.White)));
    }

    /// <summary>At the right, beside the wheel.</summary>
    private static Rectangle Result(RoulettePanelUI ui)
    {
        ui.resultBadge = Disc(220, RoulettePanelUI.RedColor).Named("Badge").Holding(Middle("Number", 110, Color.White));
        (ui.resultBadge.BorderWidth, ui.resultBadge.BorderColor) = (6, Theme.Gold);
        ui.resultText = Amount("", 40).Named("Text").Centred();
        var card = Column(16, Row(0, ui.resultBadge).Aligned(Anchor.Centre), ui.resultText)
            .Padded(28)
            .Width(480)
            .At(Anchor.Right, 90)
            .OnGlass(Theme.Corners.Window, Theme.Panel)
            .Named("Result");
        ui.resultRoot = card.Node;
        card.Get<Image>()!.CatchesTaps = false;
        ui.feedText = Amount("", 26, Theme.Gold).Named("Feed").Centred().But(static text => text.Shadow = Theme.TextShadow);
        return Area(card, ui.feedText.Spanning(0.3f, 0.163f, 0.75f, 0.205f)).Fill();
    }
}
