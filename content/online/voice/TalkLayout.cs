/*
 * Builds the talk button and decides which gamepad key works it. HeldKey reads the key, ButtonKey
 * only shows it on the cap, and VoicePushToTalkButton uses both the key and the looks. LateFrame
 * keeps the two key components alike.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The button that is held to talk.</summary>
internal sealed class TalkLayout : Component
{
    public const float Size = 56;

    private const Key GamepadKey = Key.GamepadLeftShoulder;

    public HeldKey key = null!;
    public ButtonKey hint = null!;

    public static VoicePushToTalkButton Button()
    {
        var icon = Icon("microphone", 30).At(Anchor.Centre);
        var cap = KeyCap("").At(Anchor.BottomRight, -8, -14);
        var face = Area(icon, cap).Size(Size, Size).OnGlass().Named("Talk");
        var hint = face.Add<ButtonKey>(keys =>
        {
            (keys.Key, keys.GamepadKey) = (Key.LeftControl, GamepadKey);
            (keys.Cap, keys.IsHintOnly) = (cap.Node, true);
        });
        face.Add<HoldsItsPlace>();
        var ui = face.Add<VoicePushToTalkButton>();
        ui.background = face.Get<Image>()!;
        ui.icon = icon;
        // Starts fully transparent instead of hidden, so the node stays active and its components
        // go on running.
        ui.group = face.Add<AlphaGroup>(static group => group.Alpha = 0);
        ui.key = face.Add<HeldKey>(static held => (held.Key, held.GamepadKey) = (Key.LeftControl, GamepadKey));
        return ui.With((TalkLayout layout) => (layout.key, layout.hint) = (ui.key, hint));
    }

    protected override void LateFrame()
    {
        // At the wheel that button of the gamepad shifts down, and in a duel it blocks.
        var gamepadKey = CarEnterExit.CurrentDrivenCar is null && !FistFightHudMode.IsApplied ? GamepadKey : Key.None;
        // Goes on only when the key has changed, so the cap is not redrawn each frame. The
        // keyboard key is never touched.
        if (key.GamepadKey == gamepadKey)
            return;
        key.GamepadKey = hint.GamepadKey = gamepadKey;
        hint.ShowCap();
    }
}
