/*
 * Swells a card and blinks a frame around it. Play gets or adds this component on the card's node
 * and begins; Stop and deactivation both lead to End, which stops the tweens, restores the scale
 * and hides the frame. The frame is built on first use and then reused.
 */
namespace Quarnby;

/// <summary>Draws the eye to a card: it swells three times, and a frame blinks until it is stopped or the card is hidden.</summary>
public sealed class ShopCardHighlight : Component
{
    public const string FxName = "ShopCardHighlightFx";
    private const float FrameInset = 2,
        FrameThickness = 5,
        FrameCornerRadius = 18,
        FrameMinAlpha = 0.3f,
        BlinkHalfPeriod = 0.5f,
        ScaleAmount = 0.03f,
        ScaleHalfPeriod = 0.2f;
    private const int ScalePulses = 3;

    private static readonly Color FrameColor = new(1, 0.82f, 0.25f, 1);

    /// <summary>
    /// The scale found by Begin, which End puts back. It has meaning only while IsPlaying is true.
    /// </summary>
    private Vector2 _baseScale = Vector2.One;
    private AlphaGroup? _frameGroup;
    private Tween? _scaleTween,
        _frameTween;

    /// <summary>
    /// Stays true after the swelling is over, since the frame blinks on until End.
    /// </summary>
    public bool IsPlaying { get; private set; }

    protected override void Deactivated() => End();

    /// <summary>None for a card that isn't shown.</summary>
    public static ShopCardHighlight? Play(Component? card)
    {
        if (card.Live is not { Node: { IsActiveInTree: true } node })
            return null;
        var highlight = node.GetOrAdd<ShopCardHighlight>();
        highlight.Begin();
        return highlight;
    }

    public static void Stop(Component? card) => card.Live?.Get<ShopCardHighlight>()?.End();

    public static bool IsPlayingOn(Component? card) => card.Live?.Get<ShopCardHighlight>() is { IsPlaying: true };

    private void Begin()
    {
        // Must come before the scale is read. A second Play in mid-swell would otherwise take,
        // say, 1.03 for the base and leave the card enlarged.
        End();
        (_baseScale, IsPlaying) = (Node.Rect.Scale, true);
        // Three pulses make six swings of 0.2 s, out and back, so the swelling lasts 1.2 s and
        // ends at the base scale.
        _scaleTween = Node.Rect.ScaleTo(_baseScale.X * (1 + ScaleAmount), ScaleHalfPeriod).With(Ease.OutQuad).Swings(2 * ScalePulses);
        _frameGroup ??= BuildFrame();
        // Puts the frame last among the card's children, also when some were added since it was
        // built.
        _frameGroup.Node.SiblingIndex = int.MaxValue;
        _frameGroup.Node.IsActive = true;
        _frameTween = _frameGroup.FadeTo(1, BlinkHalfPeriod, from: FrameMinAlpha).With(Ease.InOutSine).Forever();
    }

    private void End()
    {
        // Without a running highlight the stored scale may be outdated, and writing it would spoil
        // the card's current one.
        if (!IsPlaying)
            return;
        _scaleTween?.Stop();
        _frameTween?.Stop();
        (Node.Rect.Scale, IsPlaying) = (_baseScale, false);
        _frameGroup.Live?.Node.IsActive = false;
    }

    private AlphaGroup BuildFrame()
    {
        var ring = PartyUiBuild.CreateImage(FxName, Node, Color.Clear, raycast: false).Fill(FrameInset);
        (ring.Corners, ring.BorderWidth, ring.BorderColor) = (FrameCornerRadius, FrameThickness, FrameColor);
        // The frame lies over the card, so it must let taps through to the button.
        return ring.Add<AlphaGroup>(static group => (group.CatchesTaps, group.IsInteractable) = (false, false));
    }
}
