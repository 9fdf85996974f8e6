/*
 * Builds the round emote window, its button on the HUD and that button's entry in the strip. Panel
 * calls Slot for the places 0 to 11, and Slot puts a disc on the ring and hands its parts to an
 * EmoteSlotUI. Pictures, names and prices start empty and are reached through the fields of that
 * component.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The ring of emotes, which stands beside the player's figure, and its button on the HUD.</summary>
internal static class EmoteWheelLayout
{
    private const int Slots = 12;
    /// <summary>
    /// The slots reach 298 + 66 = 364 from the middle, inside the window's 380. Neighbours are
    /// about 154 apart, centre to centre, so discs of 132 leave some 22 between them; more or
    /// larger slots need a larger ring.
    /// </summary>
    private const float Across = 760,
        SlotSize = 132,
        SlotsAt = 298;

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("EmoteWheel").Add<EmoteWheelPanelUI>();
        var title = Words("emote_panel_title", 42, weight: FontWeight.Bold).Centred();
        var close = IconButton("cross").Named("Close");
        ui.gemsBalanceText = Text("", 22, Theme.Gold);
        ui.slots = [.. Enumerable.Range(0, Slots).Select(Slot)];
        var hub = Column(12, title, Centre(Icon("ingot", 26), ui.gemsBalanceText), Centre(close)).Width(340).At(Anchor.Centre);
        // The ring is the border of a clear circle: 760 - 2 * 298 = 164 wide, it runs from 380 in
        // to 216, so its middle is at 298, where the slots sit.
        var track = Picture(Across, Across, Color.Clear, Theme.Corners.Round)
            .At(Anchor.Centre)
            .But(static ring => (ring.BorderWidth, ring.BorderColor) = (Across - (2 * SlotsAt), Theme.Header));
        var wheel = Area(track, hub).Holding(ui.slots).Size(Across, Across).At(Anchor.Right, 96).Named("Window");
        wheel.On(Theme.Panel, Theme.Corners.Round, static ground => ground.Shadow = Theme.ToastShadow);
        return ui.Around(Framed(wheel.Softly(), title, close).ClosedBy(Key.T));
    }

    /// <summary>Among what is there on foot only: at the wheel its key lets the trailer go.</summary>
    public static Rectangle HudButton()
    {
        var cap = KeyCap("").At(Anchor.BottomRight, -8, -8);
        var button = Pressable(Area(Icon("emote", 30).At(Anchor.Centre), cap).Fill(), ButtonStyle.Glass).Named("EmoteButton");
        button.PressedBy(Key.T, Key.None, cap).Add<HoldsItsPlace>();
        return Area(button).Size(56, 56).Named("EmoteHud").With((EmoteHudButton ui) => ui.button = button);
    }

    /// <summary>
    /// The last name finds the button, so it must match the one given in HudButton.
    /// </summary>
    [JoinsStrip(StripPlace.Emotes)]
    public static StripEntry InStrip() => StripEntry.ForHudButton("emote", "hud_emotes", "EmoteButton");

    private static Row Centre(params ReadOnlySpan<Component?> parts) => Row(8, parts).Aligned(Anchor.Centre);

    private static EmoteSlotUI Slot(int place)
    {
        // Sine goes to the right and cosine up, so place 0 is at the top and the rest follow
        // clockwise: place 3, a quarter turn, lies at (298, 0).
        var (right, up) = MathF.SinCos(place * MathF.Tau / Slots);
        var disc = Area().Size(SlotSize, SlotSize).At(Anchor.Centre).Named($"EmoteSlot_{place}");
        disc.Position = new Vector2(right, up) * SlotsAt;
        var ui = disc.Add<EmoteSlotUI>();
        ui.button = Pressable(disc, ButtonStyle.Neutral, Theme.Corners.Round);
        ui.iconImage = Picture(92, 84).At(Anchor.Top, 0, 10).But(static picture => picture.KeepsAspect = true);
        ui.nameText = Text("", 16, weight: FontWeight.SemiBold).Centred().Size(SlotSize - 8, 22).At(Anchor.Bottom, 0, 16);
        // Only picture and name are in the group, so fading it leaves the price and the key cap as
        // they are.
        ui.contentGroup = Area(ui.iconImage, ui.nameText).Fill().Add<AlphaGroup>();
        ui.priceText = Amount("", 17, Theme.Gold);
        var price = Row(4, Icon("ingot", 18), ui.priceText).Padded(new(8, 0)).Height(28).At(Anchor.TopRight, -10, 0);
        ui.priceRoot = price.On(Theme.Panel, Theme.Corners.Round).Node;
        disc.Holding(ui.contentGroup, price);
        // Places 0 to 8 get the digits 1 to 9, and place 9 gets 0, as (9 + 1) % 10 = 0. The last
        // two have no key. This relies on the digits' Key values following one another from
        // Digit0.
        if (place < 10)
        {
            var cap = KeyCap("").At(Anchor.TopLeft, -2, 2);
            disc.Holding(cap).PressedBy((Key)((int)Key.Digit0 + ((place + 1) % 10)), Key.None, cap);
        }
        return ui;
    }
}
