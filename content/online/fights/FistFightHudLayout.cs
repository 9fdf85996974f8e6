using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The two fighters' bars at the top, facing each other, and the keys at the lower right.</summary>
internal static class FistFightHudLayout
{
    private const float BarWidth = 400;

    public static Node Make()
    {
        var ui = new Node("FistFightHud").Add<FistFightHudUI>();
        ui.myBlock = Plate(isMirrored: false).Named("Me");
        ui.oppBlock = Plate(isMirrored: true).Named("Opponent");
        ui.timerText = Amount("1:30", 44).Centred().Width(140).Named("Timer");
        ui.centerText = Banner(150).Named("Countdown").At(Anchor.Centre, 0, -250).Size(900, 220);
        ui.resultText = Banner(96).Wrapping(2).Named("Result").At(Anchor.Centre, 0, 270).Size(1180, 300);
        ui.lightButton = Action("fight", "ff_btn_light", FistFightHudUI.ButtonLight).Named("Light");
        ui.blockButton = Action("shield", "ff_btn_block", FistFightHudUI.ButtonBlock).Named("Block");
        ui.dodgeButton = Action("run", "ff_btn_dodge", FistFightHudUI.ButtonDodge).Named("Dodge");
        ui.forfeitButton = Forfeit(out ui.forfeitRing).At(Anchor.TopRight, Theme.ScreenEdge, Theme.ScreenEdge);
        ui.AddKeys();
        var top = Row(12, ui.myBlock, ui.timerText, ui.oppBlock).Padded(14).OnGlass(Theme.Corners.Card).At(Anchor.Top, 0, Theme.ScreenEdge);
        var keys = Column(16, ui.dodgeButton, ui.blockButton, ui.lightButton).Width(280).At(Anchor.BottomRight, 32, 32);
        ui.fightRoot = Area(top, ui.centerText, keys, ui.forfeitButton).Named("Fight").Fill().Node;
        return ui.Node.Rect.Holding(Area(ui.fightRoot.Rect, ui.resultText).Fill().With(static (SafeAreaPanel _) => { })).Node;
    }

    private static FighterPlateUI Plate(bool isMirrored)
    {
        var face = ChallengeLayout.Face(88, out var portrait);
        var nick = Text("", 24, weight: FontWeight.Bold).Verbatim();
        nick.Align = isMirrored ? TextAlign.Right : TextAlign.Left;
        var health = Bar(26, Color.Hex("#FFE3D6"), out var trail, Theme.BarTrackOverWorld);
        var hpFill = Picture(0, 0, FighterPlateUI.HpColor, Theme.Corners.Round).Fill().But(static fill => fill.FillKind = ImageFill.Bar);
        var stamina = Bar(12, FighterPlateUI.StaminaColor, out var staminaFill, Theme.BarTrackOverWorld);
        health.Holding(hpFill).Rect.Angle = stamina.Rect.Angle = isMirrored ? 180 : 0;
        var bars = Column(6, nick, health, stamina).Width(BarWidth);
        var plate = (isMirrored ? Row(14, bars, face) : Row(14, face, bars)).Add<FighterPlateUI>();
        (plate.nick, plate.face) = (nick, portrait);
        (plate.hpFill, plate.hpTrail, plate.staminaFill) = (hpFill, trail, staminaFill);
        return plate;
    }

    private static Label Banner(float size) =>
        Amount("", size).Centred().Verbatim().But(static text => (text.OutlineWidth, text.OutlineColor) = (4, Color.Black.WithAlpha(0.7f)));

    private static FistFightHoldButton Action(string icon, string key, Color color)
    {
        var tile = Area(Icon(icon, 36).At(Anchor.Centre)).Size(60, 60).On(color, Theme.Corners.Tile);
        var plate = Row(14, tile, Words(key, 24, weight: FontWeight.Bold).Grow()).Padded(new(10, 0, 16, 0)).Height(80).OnGlass();
        return Capped(plate).Add<FistFightHoldButton>();
    }

    private static Button Forfeit(out Image ring)
    {
        ring = TimeRing(21, 4, Theme.Ending).At(Anchor.Centre);
        var flag = Area(ring, Icon("flag", 22).At(Anchor.Centre)).Size(42, 42);
        return Capped(Button(ButtonStyle.Glass, 60, flag, Words("ff_btn_forfeit", 22, weight: FontWeight.SemiBold)).Named("Forfeit"));
    }

    private static T Capped<T>(T plate)
        where T : Component
    {
        var cap = KeyCap("").At(Anchor.TopRight, -6, -10);
        cap.Get<Image>()!.Color = Theme.TabOff;
        return plate.Holding(cap).With((ButtonKey key) => key.Cap = cap.Node);
    }
}
