using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The plain form, for a scene without the layout.
public sealed partial class SleepOverlayUI
{
    /// <summary>The scene's overlay, or else a plain one. None without a HUD to put it on.</summary>
    public static SleepOverlayUI? Ensure() =>
        Instance
        ?? Plain.OnHud<SleepOverlayUI>(
            "SleepOverlay",
            static ui => ui.BuildPlain(),
            "[SleepOverlay] Не нашёл HUD-канвас — сон без таймлапса."
        );

    private void BuildPlain()
    {
        background = CreateImage("Cover", Node.Rect.Fill().Node, nightColor, raycast: true).Fill().Hidden();
        group = background.Add<AlphaGroup>();
        background.Add<Modal>();
        var middle = CreateRect("Middle", background.Node).At(Anchor.Centre).Size(600, 200).Node;
        clockText = Plain.Text("Clock", middle, 96, TextMain, Anchor.Centre).Place(0, 0, 600, 120);
        dayText = Plain.Text("Day", middle, 30, TextSub, Anchor.Centre).Place(0, 118, 600, 44);
        barFill = Plain.FillOf(Plain.Plate("Bar", middle, BarTrack).Place(90, 187, 420, 6), "Fill", Gold);
    }
}
