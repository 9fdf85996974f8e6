using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The plate for a driver whose tank ran dry.</summary>
internal static class EmptyTankPlate
{
    private const float TextWidth = 500,
        AboveButtons = 196,
        ToastRise = 400;

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle Plate()
    {
        var title = Text("", 26, weight: FontWeight.Bold);
        var body = Text("", 20, Theme.Text2OverWorld).But(static t => (t.Wraps, t.MaxLines) = (true, 4));
        var map = Button(ButtonStyle.Accent, 56, Icon("map", 26), Text("", 20, weight: FontWeight.SemiBold).Out(out var mapText))
            .Named("ShowMap");
        var video = VideoOffer();
        var cap = KeyCap("").At(Anchor.BottomRight, -8, -8);
        var close = IconButton("cross", style: ButtonStyle.Glass).Named("Close");
        close.Node.Rect.Holding(cap);
        close.PressedBy(Key.N, Key.GamepadEast, cap);
        var sign = Area(Icon("fuel", 36, Theme.Warning).At(Anchor.Centre))
            .Size(64, 64)
            .On(Theme.Warning.WithAlpha(0.18f), Theme.Corners.Tile);
        var plate = Row(16, sign, Column(10, title, body, video, map).Width(TextWidth), close)
            .Padded(18)
            .At(Anchor.Bottom, 0, AboveButtons)
            .OnGlass(Theme.Corners.Card, Theme.HudButton)
            .Named("Plate");
        return Area(plate)
            .Named("EmptyTank")
            .Fill()
            .With((RaisesToast toast) => (toast.plates, toast.units) = ([plate.Node], ToastRise))
            .With(
                (EmptyTankPanelUI ui) =>
                {
                    (ui.panelRoot, ui.titleText, ui.bodyText) = (plate.Node, title, body);
                    (ui.showMapButton, ui.showMapButtonLabel, ui.closeButton) = (map, mapText, close);
                    ui.adFuelButton = video;
                }
            );
    }

    [JoinsStrip(StripPlace.Answer)]
    public static StripEntry MapInStrip() => StripEntry.ForHudButton("map", "empty_tank_map_button", "ShowMap");

    [JoinsStrip(StripPlace.Answer)]
    public static StripEntry InStrip() => StripEntry.ForVideoButton("fuel_refuel", RewardedPointId.FuelEmergency);

    private static RewardedButtonUI VideoOffer()
    {
        var video = VideoLayout.VideoButton(RewardedPointId.FuelEmergency, "ad_btn_fuel", height: 56);
        var cap = KeyCap("").But(static key => key.Get<Image>()!.Color = Theme.Ink);
        video.Node.Rect.Holding(cap);
        video.PressedBy(Key.Y, Key.None, cap);
        return video.AnsweredInPhone();
    }
}
