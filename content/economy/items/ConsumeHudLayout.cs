/*
 * Puts a progress ring and a hold button side by side at the bottom of the HUD. Ring and
 * HoldButton build one half each, attach a component to it and hand over the parts it works with.
 * Both halves start at alpha 0 rather than hidden, so they are there but can't be seen until their
 * group's Alpha is raised.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The ring and the button that are there while the player drinks or smokes.</summary>
internal static class ConsumeHudLayout
{
    private const float RingRadius = 36,
        RingWidth = 6;

    /// <summary>In the place of the button that drops: with full hands nobody drinks, and above it come the toasts.</summary>
    [JoinsScreen(ScreenLayer.Hud)]
    public static Row Controls() => Row(12, Ring(), HoldButton()).Named("Consuming").At(Anchor.Bottom, 0, Theme.ScreenEdge);

    private static Rectangle Ring()
    {
        var ui = new Node("ConsumeProgress").Add<ConsumeProgressUI>();
        ui.group = ui.Add<AlphaGroup>(static group => group.Alpha = 0);
        ui.fillImage = TimeRing(RingRadius, RingWidth, Theme.Gold).At(Anchor.Centre);
        ui.iconImage = Picture(44, 44).But(static icon => icon.KeepsAspect = true).At(Anchor.Centre);
        var track = TimeRing(RingRadius, RingWidth, Theme.BarTrackOverWorld).At(Anchor.Centre);
        // The track goes in first so that the gold ring, which has the same radius and width, is
        // drawn over it.
        return ui.Node.Rect.Size(2 * RingRadius, 2 * RingRadius).OnGlass(Theme.Corners.Round).Holding(track, ui.fillImage, ui.iconImage);
    }

    private static Row HoldButton()
    {
        var (icon, label, cap) = (Picture(36, 36).But(static i => i.KeepsAspect = true), Text("", 22, weight: FontWeight.Bold), KeyCap(""));
        var button = Row(12, icon, label, cap).Padded(new(16, 0)).Height(68).Named("ConsumeHold").OnGlass(color: Theme.HudButton);
        var keys = button.Add<HeldKey>(static k => (k.Key, k.GamepadKey) = (Key.R, Key.GamepadRightShoulder));
        // The keys are read back from HeldKey, so the cap can't name others than the component
        // holds.
        button.PressedBy(keys.Key, keys.GamepadKey, cap, isHintOnly: true);
        var ui = button.Add<ConsumeHoldButtonUI>();
        ui.group = button.Add<AlphaGroup>(static group => group.Alpha = 0);
        (ui.label, ui.iconImage, ui.keys) = (label, icon, keys);
        return button;
    }
}
