namespace Quarnby.Content;

/// <summary>
/// Keeps the chat's lines and the talk button at the lower left, clear of what else is there: above the instruments, beside the controls
/// for fingers, below the dock. The lines give way to the advisor's card.
/// </summary>
internal sealed class ChatCorner : Component
{
    private const float Gap = 12;
    private const float OnFoot = 190,
        AtTheWheel = 112,
        BelowWalkStick = 84,
        BelowAdvisor = 64;
    private const float AboveInstruments = 316,
        BesideSteering = 320,
        BesideAdvisor = 636,
        BesideInstruments = Theme.ScreenEdge + 472 + Gap;

    public ChatMiniWidgetUI widget = null!;
    public VoicePushToTalkButton talk = null!;

    /// <summary>On foot: where the next button of the row may stand.</summary>
    public static float FreeFrom => TalkLeft(Theme.ScreenEdge) + (VoicePushToTalkButton.IsOffered ? TalkLayout.Size + Gap : 0);

    /// <summary>Of a button beside the lines. Their window covers it, but not the cap that hangs below it.</summary>
    public static Vector2 ButtonScale => ChatPanelUI.Instance is { IsOpen: true } ? Vector2.Zero : Vector2.One;

    private static bool IsDriving => CarEnterExit.CurrentDrivenCar is not null;
    private static bool IsTouched => Input.Device == InputDevice.Touch;
    private static bool HasAdvice => AdvisorHintUI.Instance is { panelRoot.IsActive: true };

    [JoinsScreen(ScreenLayer.Hud)]
    private static Rectangle Corner()
    {
        var (widget, talk) = (ChatLayout.Widget().At(Anchor.BottomLeft), TalkLayout.Button().At(Anchor.BottomLeft));
        return Elements
            .Area(widget, talk)
            .Named("ChatCorner")
            .Fill()
            .With((ChatCorner corner) => (corner.widget, corner.talk) = (widget, talk));
    }

    protected override void LateFrame()
    {
        var corner = new Vector2(
            IsDriving && IsTouched ? BesideSteering : Theme.ScreenEdge,
            IsDriving ? AboveInstruments : Theme.ScreenEdge
        );
        var hasBox = PlaceBox(corner);
        talk.Node.Rect.Position =
            hasBox || HasAdvice || !IsDriving ? BesideBox(corner)
            : IsTouched ? corner
            : new(BesideInstruments, Theme.ScreenEdge);
        talk.Node.Rect.Scale = ButtonScale;
    }

    /// <summary>False when there is no room for the lines.</summary>
    private bool PlaceBox(Vector2 corner)
    {
        var room = (HudLeftDock.Instance?.FreeBelow ?? float.MaxValue) - Gap - corner.Y;
        var wanted =
            IsDriving ? AtTheWheel
            : HasAdvice ? BelowAdvisor
            : IsTouched ? BelowWalkStick
            : OnFoot;
        var box = widget.Node.Rect;
        (box.Position, box.ExtraSize) = (corner, new(ChatLayout.WidgetWidth, Math.Clamp(room, 0, wanted)));
        var isInTheWay = IsDriving && (HasAdvice || (IsTouched && widget.IsQuiet));
        var hasBox = room >= TalkLayout.Size && !isInTheWay;
        // Scaled away and not switched off, it keeps its key.
        box.Scale = hasBox ? Vector2.One : Vector2.Zero;
        return hasBox;
    }

    private static Vector2 BesideBox(Vector2 corner) =>
        corner with
        {
            X = Math.Max(TalkLeft(corner.X), IsDriving && HasAdvice ? BesideAdvisor : 0),
        };

    private static float TalkLeft(float corner) =>
        corner + (ChatManager.Instance is { IsAvailable: true } ? ChatLayout.WidgetWidth + Gap : 0);
}
