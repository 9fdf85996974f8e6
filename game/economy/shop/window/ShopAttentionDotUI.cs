namespace Quarnby;

/// <summary>On a button that opens the shop: a pulsing dot while something waits there.</summary>
public sealed class ShopAttentionDotUI : Component
{
    public const string DotName = "ShopDot";
    private const float PulseScale = 1.18f,
        PulseSeconds = 0.6f;

    /// <summary>None: the child named <see cref="DotName"/>, which is made when there is none.</summary>
    public Node? dot;
    public float dotSize = 26;
    public Vector2 cornerOffset = new(-8, -8);
    public Color dotColor = new(0.9f, 0.22f, 0.18f, 1);
    public bool pulse = true;

    public static ShopAttentionDotUI? Attach(Component? host) => host.Live?.Node.GetOrAdd<ShopAttentionDotUI>();

    protected override void Activated()
    {
        WhileActive.Listen(GemShopPanelUI.OnAttentionChanged, Apply);
        Apply();
    }

    public void Apply()
    {
        var hasAttention = GemShopPanelUI.Instance is { HasAttention: true };
        if (hasAttention)
            dot ??= Node.Find(DotName) ?? MakeDot();
        dot.Live?.IsActive = hasAttention;
        if (pulse)
            dot.Live?.Rect.Pulse(PulseScale, PulseSeconds);
    }

    private Node MakeDot()
    {
        var made = PartyUiBuild.CreateImage(DotName, Node, dotColor, raycast: false, PartyUiSprites.Circle).Size(dotSize, dotSize);
        var rect = made.At(Anchor.TopRight).Rect;
        (rect.Pivot, rect.Position) = (new(0.5f), cornerOffset);
        return made.Node;
    }
}
