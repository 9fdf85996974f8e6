using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The scanner at the top of the screen: what it says of this place, and the two ways to end the search.</summary>
internal static class ScannerLayout
{
    private const float Width = 600,
        Top = 156,
        SignalSize = 76;

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle Scanner()
    {
        var signal = Icon("target", SignalSize * 0.6f).At(Anchor.Centre);
        var label = Text("", 30, weight: FontWeight.Bold);
        var commit = Action("ScanCommit", "check", ButtonStyle.Accent, Key.B, Key.GamepadUp, out var commitText);
        var cancel = Action("ScanCancel", "cross", ButtonStyle.Neutral, Key.N, Key.GamepadSelect, out var cancelText);
        var plate = Column(
                16,
                Row(
                    16,
                    Area(signal).Size(SignalSize, SignalSize).On(Theme.Neutral, Theme.Corners.Round),
                    Column(10, label, Bar(12, Color.White, out var fill, Theme.BarTrackOverWorld)).Grow()
                ),
                Words("scan_hint", 18, Theme.Text2OverWorld).Wrapping(2),
                Row(12, cancel.Grow(), commit.Grow())
            )
            .Padded(20)
            .Width(Width)
            .At(Anchor.Top, 0, Top)
            .OnGlass(Theme.Corners.Card, Theme.HudButton)
            .Named("Root")
            .With(static (AlphaGroup _) => { })
            .Hidden();
        return Area(plate)
            .Named("Scanner")
            .Fill()
            .With(static (SoundSource _) => { })
            .With(
                (ScannerHUD ui) =>
                {
                    (ui.panelRoot, ui.canvasGroup) = (plate.Node, plate.Get<AlphaGroup>());
                    (ui.signalImage, ui.signalFillImage, ui.signalLabel) = (signal, fill, label);
                    ui.commitButton = commit;
                    ui.commitButtonText = commitText;
                    ui.cancelButton = cancel;
                    ui.cancelButtonText = cancelText;
                }
            )
            .But(static area => area.Get<ScannerHUD>()!.audioSource = area.Get<SoundSource>());
    }

    private static Button Action(string name, string icon, ButtonStyle style, Key key, Key gamepadKey, out Label text)
    {
        var cap = KeyCap("");
        var button = Pressable(
                Row(10, Icon(icon, 26), Text("", 20, weight: FontWeight.SemiBold).Grow().Out(out text), cap).Padded(new(16, 0)).Height(64),
                style
            )
            .Named(name);
        button.PressedBy(key, gamepadKey, cap);
        return button;
    }
}
