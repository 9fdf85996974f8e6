using static Quarnby.VoiceChatManager;

namespace Quarnby;

/// <summary>The HUD's button that is held to talk, by a pointer or by its key. It says why when it can't.</summary>
public sealed class VoicePushToTalkButton : Widget, IHearsPress
{
    private const float AlphaNoChannel = 0.45f;
    private const float PulseSpeed = 9,
        PulseIconScale = 0.14f;
    private const float RefreshSeconds = 0.25f,
        SettingsPauseSeconds = 2;

    private static readonly Color BgIdle = new(0, 0, 0, 0.45f),
        BgActive = new(0.16f, 0.72f, 0.34f, 0.92f),
        BgActiveBright = new(0.36f, 0.95f, 0.52f),
        IconIdle = new(1, 1, 1, 0.92f);

    public Image background = null!;
    public Image icon = null!;
    public AlphaGroup group = null!;
    public HeldKey key = null!;

    private Label? _countBadge,
        _channelCode;
    private bool _held;
    private double _nextRefresh,
        _nextSettingsOpenAt;

    /// <summary>Who plays without a server has nobody to talk to.</summary>
    public static bool IsOffered => ServerLink.HasServer && Voice is { VoiceEnabled: true };

    private static VoiceChatManager? Voice => VoiceChatManager.Instance;

    protected override void Prepare()
    {
        icon.Color = IconIdle;
        Listen(key.Pressed, Press);
        Listen(key.Released, Release);
    }

    protected override void Started()
    {
        if (DeviceFacts.IsDevelopment)
            BuildDebugTexts();
        Refresh();
    }

    protected override void Frame()
    {
        // The pointer's release may go to a window, or never come.
        if (_held && (Voice is not { IsTransmitting: true } || !Modal.LetsKeysReach(Node)))
            Release();
        if (_held)
            Pulse();
        if (Time.RealNow >= _nextRefresh)
            Refresh();
    }

    protected override void AppFocused(bool focused) => Release();

    protected override void AppPaused(bool paused) => Release();

    protected override void Deactivated() => Release();

    void IHearsPress.Pressed(PointerEvent pointer) => Press();

    void IHearsPress.Released(PointerEvent pointer) => Release();

    private void Press()
    {
        if (!IsOffered || Voice is not { } voice)
            return;
        if (!HasMicPermission())
            RequestMicPermission();
        else if (!voice.InRoomChannel)
            Tell(Loc.GetOr("voice_not_connected", "Голосовой чат недоступен — нет подключения к миру"));
        else
            voice.SetTransmitting(true);
        _held = voice.IsTransmitting;
        Refresh();
    }

    private void Release()
    {
        if (!_held)
            return;
        _held = false;
        Voice?.SetTransmitting(false);
        (background.Color, icon.Rect.Scale) = (BgIdle, Vector2.One);
    }

    private void Pulse()
    {
        var swell = 0.5f + (0.5f * (float)Math.Sin(PulseSpeed * Time.RealNow));
        background.Color = Color.Lerp(BgActive, BgActiveBright, swell);
        icon.Rect.Scale = new(1 + (PulseIconScale * swell));
    }

    private void Refresh()
    {
        _nextRefresh = Time.RealNow + RefreshSeconds;
        TellMicOutcome();
        group.Alpha =
            !IsOffered ? 0
            : Voice!.InRoomChannel ? 1
            : AlphaNoChannel;
        group.CatchesTaps = group.IsInteractable = IsOffered;
        if (!_held)
            background.Color = BgIdle;
        _countBadge?.Text = Voice?.ChannelParticipantCount is > 0 and var count ? $"{count}" : "";
        _channelCode?.Text = Voice?.ChannelBadgeCode ?? "";
    }

    private void TellMicOutcome()
    {
        switch (ConsumeMicRequestOutcome())
        {
            case MicRequestOutcome.Denied:
                Tell(Loc.GetOr("voice_mic_denied", "Без доступа к микрофону говорить в голосовом чате нельзя"));
                break;
            case MicRequestOutcome.Blocked when Time.RealNow >= _nextSettingsOpenAt:
                _nextSettingsOpenAt = Time.RealNow + SettingsPauseSeconds;
                OpenAppPermissionSettings();
                Tell(Loc.GetOr("voice_mic_permission", "Нет доступа к микрофону — разрешите его в настройках системы"));
                break;
        }
    }

    private static void Tell(string toast) => HudHintToastUI.Instance?.Show(toast);

    private void BuildDebugTexts()
    {
        _countBadge = PartyUiBuild
            .CreateText("CountBadge", Node, 30, Color.White, Anchor.Centre, null)
            .Size(56, 40)
            .At(Anchor.TopRight, 8, 4);
        _countBadge.Rect.Pivot = new(0.5f);
        _channelCode = PartyUiBuild.CreateText("ChannelCode", Node, 20, Color.White.WithAlpha(0.6f), Anchor.Centre, null);
        _channelCode.Size(150, 26).At(Anchor.Bottom, 0, -2).Rect.Pivot = new(0.5f, 1);
    }
}
