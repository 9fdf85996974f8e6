namespace Quarnby;

/// <summary>A microphone and dancing bars above one who talks. It hides by itself unless it is shown again and again.</summary>
public sealed class VoiceSpeakingIndicator : Component
{
    public const float LocalY = 0.5f;

    public static readonly Color BarColor = new(0.30f, 0.87f, 0.42f);

    private const float CanvasScale = 0.011f,
        PanelWidth = 150,
        PanelHeight = 52,
        BarWidth = 12;
    private const float HoldSeconds = 0.7f,
        IdleAlpha = 0.6f;

    private static readonly Color BgColor = new(0.05f, 0.07f, 0.11f, 0.82f);

    public Rectangle[] bars = [];
    public float barMinHeight = 10,
        barMaxHeight = 32,
        waveSpeed = 7;

    private double _hideAt;
    private bool _speaking = true;

    /// <summary>The plain badge, for a scene that has no layout of one. It is hidden.</summary>
    public static VoiceSpeakingIndicator Create(Node parent)
    {
        var node = new Node("VoiceIndicator", parent) { IsActive = false };
        (node.LocalPosition, node.LocalScale) = (new(0, LocalY, 0), new(CanvasScale));
        node.Add<Canvas>(static canvas => (canvas.IsInWorld, canvas.Order) = (true, 11));
        (node.Rect.Pivot, node.Rect.ExtraSize) = (new(0.5f, 0), new(PanelWidth, PanelHeight));
        PartyUiBuild.Stretch(PartyUiBuild.CreateImage("Bg", node, BgColor, raycast: false).Rect);
        var badge = node.Add<VoiceSpeakingIndicator>();
        var mic = PartyUiSprites.Mic;
        if (mic is not null)
            Part("MicIcon").Size(38, 38).At(Anchor.Bottom, -46, 8).Sprite = mic;
        badge.bars = [.. Enumerable.Range(0, 3).Select(Bar)];
        return badge;

        Image Part(string name) => PartyUiBuild.CreateImage(name, node, BarColor, raycast: false);

        Rectangle Bar(int i) =>
            Part($"Bar{i}").Size(BarWidth, badge.barMinHeight).At(Anchor.Bottom, (mic is null ? 0 : 22) + ((i - 1) * 20), 10).Rect;
    }

    /// <summary>A hidden copy of the scene's own badge, or else the plain one.</summary>
    /// <param name="owner">Who is named in the log if the scene's badge is of no use.</param>
    public static VoiceSpeakingIndicator CreateFor(Node parent, string owner)
    {
        var template = MultiplayerConnector.Instance?.VoiceIndicatorPrefab;
        if (template?.Get<VoiceSpeakingIndicator>() is not null)
            return template.Copy(parent, isAsleep: true).Get<VoiceSpeakingIndicator>()!;
        if (template is not null)
            Log.Warning($"[{owner}] В корне voiceIndicatorPrefab нет VoiceSpeakingIndicator — фолбэк на кодовый.", parent);
        return Create(parent);
    }

    protected override void Activated() => Frame();

    protected override void Frame()
    {
        if (Time.RealNow >= _hideAt)
        {
            HideNow();
            return;
        }
        for (var i = 0; i < bars.Length; i++)
        {
            var wave = _speaking ? 0.5f + (0.5f * (float)Math.Sin((1.7 * i) + (Time.RealNow * ((2.3 * i) + waveSpeed)))) : 0;
            bars[i].ExtraSize = bars[i].ExtraSize with { Y = Maths.Lerp(barMinHeight, barMaxHeight, wave) };
        }
    }

    /// <param name="speaking">False: the microphone is open, and hears nothing.</param>
    public void Show(bool speaking = true)
    {
        (_hideAt, _speaking) = (Time.RealNow + HoldSeconds, speaking);
        var group = Node.GetOrAdd<AlphaGroup>();
        (group.Alpha, group.CatchesTaps) = (speaking ? 1 : IdleAlpha, false);
        Node.IsActive = true;
    }

    public void HideNow() => Node.IsActive = false;
}
