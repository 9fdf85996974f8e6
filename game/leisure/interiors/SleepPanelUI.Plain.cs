/*
 * Builds the sleep window in code where the scene brings none. Ensure hands BuildPlain to
 * Plain.OnHud, and BuildPlain fills the same fields that a scene's layout would, so Prepare, Open
 * and Redraw work alike with both. Those fields have to be set before Prepare subscribes to the
 * buttons and the slider. The tree is a dimmed root that carries the window's components, with a
 * card on it that holds the controls.
 */
using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The plain form, for a scene without the layout.
public sealed partial class SleepPanelUI
{
    /// <summary>
    /// The text lines and the slider take their width from this, but the presets and the two lower
    /// buttons have fixed places made for 760.
    /// </summary>
    private const float CardWidth = 760;

    /// <summary>The scene's window, or else a plain one. None without a HUD to put it on.</summary>
    public static SleepPanelUI? Ensure() =>
        Instance
        ?? Plain.OnHud<SleepPanelUI>(
            "SleepPanel",
            static ui => ui.BuildPlain(),
            "[SleepPanel] Не нашёл HUD-канвас — панель сна не открыть."
        );

    private void BuildPlain()
    {
        var root = CreateImage("Dim", Node.Rect.Fill().Node, DimColor, raycast: true).Fill().Hidden().Node;
        var card = CreateImage("Card", root, PanelColor, raycast: true).At(Anchor.Centre).Size(CardWidth, 604).Node;
        Plain.Plate("Header", card, HeaderColor).Place(0, 0, CardWidth, 72);
        nowText = Line("Now", 24, TextSub, 84, 36);
        wakeText = Line("Wake", 96, Gold, 126, 110);
        wakeDayText = Line("WakeDay", 26, TextMain, 236, 36);
        hoursText = Line("Hours", 26, TextSub, 278, 34);
        hoursSlider = BuildPlainSlider(card);
        // The order must follow PresetHours: Prepare pairs buttons and hours by position, and each
        // label takes its hour by the same index.
        presetButtons =
        [
            Preset(0, Loc.GetOr("sleep_until_morning", "До утра")),
            Preset(1, Loc.GetOr("sleep_until_noon", "До полудня")),
            Preset(2, Loc.GetOr("sleep_until_evening", "До вечера")),
            Preset(3, Loc.GetOr("sleep_until_night", "До ночи")),
        ];
        infoText = Line("Info", 21, TextSub, 452, 30);
        cancelButton = Plain.Button("Cancel", card, ButtonNeutral, 26, out _, Loc.GetOr("sleep_cancel", "Отмена")).Place(24, 512, 348, 72);
        sleepButton = Plain.Button("Sleep", card, ButtonAccent, 26, out _, Loc.GetOr("sleep_button", "Спать")).Place(388, 512, 348, 72);
        window = root.Add<WindowFrame>();
        window.title = Line("Title", 34, TextMain, 0, 72).AsHeading().Saying("sleep_title");
        // Cancel doubles as the close button of both the frame and the modal, so there is no
        // separate cross.
        window.closeButton = cancelButton;
        window.modal = root.Add<Modal>(modal => modal.CloseButton = cancelButton);
        window.group = root.Add<AlphaGroup>();
        window.card = card.Rect;
        // Comes after window.modal is assigned, because it takes its window from there.
        root.Add<ClosesOnTap>(tap => tap.Window = window.modal);

        Label Line(string name, float size, Color color, float top, float height) =>
            Plain.Text(name, card, size, color, Anchor.Centre).Place(24, top, CardWidth - 48, height);

        // Four buttons of 170 at steps of 180 start at 24, 204, 384 and 564; the last ends at 734,
        // inside the card.
        Button Preset(int index, string name) =>
            Plain
                .Button($"Preset{index}", card, ButtonNeutral, 20, out _, $"{name}\n{SleepTexts.FullHour(PresetHours[index])}")
                .Place(24 + (index * 180), 372, 170, 72);
    }

    /// <summary>
    /// The handle's area is inset by 20 at the sides, half the handle's width, so at either end the
    /// handle stays within the track. The fill's inset of 14 leaves a bar 12 high in the 40 of the
    /// track. Whole steps match the hours.
    /// </summary>
    private static Slider BuildPlainSlider(Node card)
    {
        var track = CreateImage("HoursSlider", card, BarTrack, raycast: true).Place(48, 322, CardWidth - 96, 40);
        var fill = Plain.Plate("Fill", CreateRect("FillArea", track.Node).Fill(new(10, 14)).Node, Gold).Fill();
        var handle = Plain
            .Plate("Handle", CreateRect("HandleArea", track.Node).Fill(new(20, 0)).Node, Color.White)
            .At(Anchor.Centre)
            .Size(40, 40);
        return track.Add<Slider>(slider => (slider.FillArea, slider.Handle, slider.IsWhole) = (fill.Rect, handle.Rect, true));
    }
}
