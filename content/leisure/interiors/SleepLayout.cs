/*
 * Lays out the sleep window and the full-screen night overlay, and puts the sleep components into
 * the game scene. Panel and Overlay work alike: each adds its UI component to a new node, makes
 * the elements and stores them in the component's fields, then arranges those same elements, so
 * the component later drives what is on screen. Preset ties a button to an hour in
 * SleepPanelUI.PresetHours by its index. Overlay and Skyline share Horizon, so that the sun and
 * moon hang from the line where the land ends.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The question how long to sleep, and the night that then runs by.</summary>
internal static class SleepLayout
{
    /// <summary>
    /// Height above the screen's bottom edge of both the land's upper edge and the point that
    /// carries the sun and moon.
    /// </summary>
    private const float Horizon = 190;

    private static readonly Color Land = Color.Hex("#2C3758"),
        Moonlight = Color.Hex("#CFDCF5");

    [JoinsGame]
    private static void AddTo(Scene scene) => scene.Add("SleepManager").Add<SleepManager>().Add<HomeSpawnController>();

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("SleepPanel").Add<SleepPanelUI>();
        ui.nowText = Text("", 22, Theme.Text2).Centred();
        ui.wakeText = Amount("", 96, Theme.Gold).Centred();
        ui.wakeDayText = Text("", 26, weight: FontWeight.SemiBold).Centred();
        ui.hoursText = Amount("", 26).Centred().Width(120);
        ui.hoursSlider = Slider().Named("HoursSlider").Grow().But(static slider => slider.IsWhole = true);
        // The order counts: a button's place here must match its first argument, which picks the
        // hour in PresetHours and the digit key.
        ui.presetButtons =
        [
            Preset(0, "sunrise", Words("sleep_until_morning", 20), Theme.Warning),
            Preset(1, "sun", Words("sleep_until_noon", 20), Theme.Gold),
            Preset(2, "sunrise", Words("sleep_until_evening", 20), Theme.Ending),
            Preset(3, "moon", Words("sleep_until_night", 20), Moonlight),
        ];
        ui.infoText = Text("", 21, Theme.Text2OverWorld)
            .Centred()
            .Wrapping(2)
            .Height(56)
            .But(static t => t.HeightAlign = TextHeightAlign.Middle);
        ui.cancelButton = Button(ButtonStyle.Neutral, "sleep_cancel").Named("Cancel");
        ui.sleepButton = Button(ButtonStyle.Accent, "sleep_button", "bed").Named("GoToSleep");
        var body = Column(
                16,
                Column(0, ui.nowText, ui.wakeText, ui.wakeDayText),
                Row(16, ui.hoursSlider, ui.hoursText),
                Grid(4, 205, 124, 12, ui.presetButtons),
                ui.infoText,
                Grid(2, 420, 72, 16, ui.cancelButton, ui.sleepButton)
            )
            .Padded(22);
        return ui.Around(Window("bed", "sleep_title", body, 900, 690));
    }

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Overlay()
    {
        var ui = new Node("SleepOverlay").Add<SleepOverlayUI>();
        ui.sun = Icon("sun", 150, Theme.Gold).At(Anchor.Centre).Node.Rect;
        ui.moon = Icon("moon", 120, Moonlight).At(Anchor.Centre).Node.Rect;
        ui.clockText = Amount("", 96).Centred();
        ui.dayText = Text("", 30, Theme.Text2).Centred();
        // The area of the sun and moon has no size and serves as a mere point on the horizon, from
        // which both are placed. Skyline follows it, so the land lies over whatever has sunk below
        // that point.
        var cover = Area(
                Area(ui.sun, ui.moon).Size(0, 0).At(Anchor.Bottom, 0, Horizon),
                Skyline(),
                Column(12, ui.clockText, ui.dayText, Bar(6, Theme.Gold, out ui.barFill)).Width(420).At(Anchor.Centre)
            )
            .Fill()
            .Hidden()
            .On(ui.nightColor);
        ui.background = cover.Get<Image>()!;
        ui.group = cover.Add<AlphaGroup>();
        cover.Add<Modal>();
        cover.Add<HidesWorld>();
        return ui.Node.Rect.Fill().Holding(cover);
    }

    private static Button Preset(int index, string icon, Label name, Color color)
    {
        var hour = Amount(SleepTexts.FullHour(SleepPanelUI.PresetHours[index]), 24);
        var face = Column(6, name.Centred(), Row(8, Icon(icon, 36, color), hour).Aligned(Anchor.Centre)).Padded(8).Aligned(Anchor.Centre);
        // Counts up from Digit1, so index 0 answers to key 1 and index 3 to key 4.
        return Pressable(face, ButtonStyle.Neutral).Named($"Preset{index}").Keyed(Key.Digit1 + index, Key.None);
    }

    private static Rectangle Skyline()
    {
        var ground = Picture(0, 0, Land).Fill();
        // With both anchors on the bottom edge the picture has no height of its own; ExtraSize
        // gives it 190, and the pivot at its foot makes that grow upward.
        ground.Rect.AnchorMax = new(1, 0);
        ground.Rect.Pivot = new(0.5f, 0);
        ground.Rect.ExtraSize = new(0, Horizon);
        var all = Area(ground).Fill();
        // Each rig is sunk by 17% of its size, so that its foot is in the land: size 150 stands at
        // 190 - 25.5 = 164.5.
        foreach (var (x, size) in (ReadOnlySpan<(float, float)>)[(-800, 150), (-470, 210), (-290, 110), (250, 120), (440, 170), (810, 230)])
            all.Holding(Icon("rig", size, Land).At(Anchor.Bottom, x, Horizon - (size * 0.17f)));
        return all;
    }
}
