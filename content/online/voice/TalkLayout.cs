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
        var face = Area(icon).Size(Size, Size).OnGlass().Named("Talk").WithKey(Key.LeftControl, GamepadKey, isHintOnly: true);
        var ui = face.Add<VoicePushToTalkButton>();
        (ui.background, ui.icon, ui.group) = (face.Get<Image>()!, icon, face.Add<AlphaGroup>(static group => group.Alpha = 0));
        ui.key = face.Add<HeldKey>(static held => (held.Key, held.GamepadKey) = (Key.LeftControl, GamepadKey));
        return ui.With((TalkLayout layout) => (layout.key, layout.hint) = (ui.key, face.Get<ButtonKey>()!));
    }

    protected override void LateFrame()
    {
        // At the wheel that button of the gamepad shifts down.
        var gamepadKey = CarEnterExit.CurrentDrivenCar is null ? GamepadKey : Key.None;
        if (key.GamepadKey == gamepadKey)
            return;
        key.GamepadKey = hint.GamepadKey = gamepadKey;
        hint.ShowCap();
    }
}
