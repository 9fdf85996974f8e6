using static Quarnby.FtueHighlightStyle;

namespace Quarnby;

// What is drawn around the element: ripples, frame and arrow, in this order.
public sealed partial class FtuePulse
{
    public const string FxName = "FtueHighlightFx";

    private const int MaxRipples = 3;
    private const float RoundishMaxRatio = 1.2f,
        RoundishMaxSize = 260,
        SizeEpsilon = 1;
    private const float ShortestRipple = 0.2f,
        RipplePauseShare = 0.15f;
    private const float SmallestPointer = 8,
        FringeAlpha = 0.35f;

    private static readonly string[] RippleNames = ["Ripple0", "Ripple1", "Ripple2"];

    private readonly Dictionary<string, Image> _parts = [];
    private readonly List<(Image Image, Color Color)> _rings = [];
    private Node? _fx;
    private Vector2 _ringSize;

    private void BuildFx(FtueHighlightStyle style)
    {
        _rings.Clear();
        foreach (var part in _parts.Values)
            part.Node.IsActive = false;
        var isNeeded = (style.frame || style.ripple || style.pointer) && Get<Rectangle>() is not null;
        _fx?.IsActive = isNeeded;
        if (!isNeeded)
            return;
        _fx ??= CreateFx();
        _fx.SiblingIndex = int.MaxValue;
        if (style.ripple)
            ShowRipples(style);
        if (style.frame)
            ShowFrame(style);
        if (style.pointer)
            ShowPointer(style);
        ApplyRings(style);
    }

    private Node CreateFx()
    {
        var fx = PartyUiBuild.CreateRect(FxName, Node).Fill();
        fx.Add<LayoutItem>(static item => item.IsFree = true);
        fx.Add<AlphaGroup>(static group => (group.CatchesTaps, group.IsInteractable) = (false, false));
        return fx.Node;
    }

    private void DestroyFx()
    {
        _fx.Live?.IsActive = false;
        _fx.Live?.Destroy();
        _fx = null;
        _parts.Clear();
        _rings.Clear();
    }

    private Image ShowPart(string name)
    {
        var part = _parts.GetValueOrDefault(name) ?? (_parts[name] = Plain.Plate(name, _fx, Color.Clear));
        (part.Node.IsActive, part.Node.SiblingIndex) = (true, int.MaxValue);
        return part;
    }

    private AlphaGroup ShowRing(string name, FtueHighlightStyle style, Color color)
    {
        var ring = ShowPart(name).Fill(-style.framePadding);
        _rings.Add((ring, color));
        return ring.Node.GetOrAdd<AlphaGroup>();
    }

    private void ShowRipples(FtueHighlightStyle style)
    {
        var (count, period) = (Math.Clamp(style.rippleCount, 1, MaxRipples), Math.Max(style.ripplePeriod, ShortestRipple));
        for (var i = 0; i < count; i++)
        {
            var ring = ShowRing(RippleNames[i], style, style.rippleColor);
            Repeat(
                RippleNames[i],
                period * (1 - RipplePauseShare),
                period * RipplePauseShare,
                delay: period * i / count,
                progress =>
                {
                    ring.Node.Rect.Scale = new(Maths.Lerp(1, style.rippleScale, Ease.OutCubic.At(progress)));
                    ring.Alpha = progress > 0 ? (1 - progress) * style.rippleAlpha : 0;
                }
            );
        }
    }

    private void ShowFrame(FtueHighlightStyle style)
    {
        var frame = ShowRing("Frame", style, style.frameColor);
        frame.Alpha = 1;
        if (style.frameBlink)
            Swing("frame", style.frameMinAlpha, 1, style.frameBlinkPeriod, alpha => frame.Alpha = alpha);
    }

    private void ShowPointer(FtueHighlightStyle style)
    {
        var (direction, angle) = ResolveSide(style.pointerSide) switch
        {
            PointerSide.Bottom => (-Vector2.UnitY, 180),
            PointerSide.Left => (-Vector2.UnitX, 90),
            PointerSide.Right => (Vector2.UnitX, -90),
            _ => (Vector2.UnitY, 0),
        };
        var (pointer, size) = (ShowPart("Pointer"), Math.Max(style.pointerSize, SmallestPointer));
        pointer.Sprite = style.pointerSprite ?? FtueHighlightSprites.GetArrow();
        pointer.KeepsAspect = true;
        pointer.Color = style.pointerColor;
        var rect = pointer.Rect;
        rect.AnchorMin = rect.AnchorMax = (Vector2.One + direction) / 2;
        (rect.ExtraSize, rect.Angle) = (new(size), angle + style.pointerRotation);
        var nearest = (size / 2) + style.pointerGap;
        Swing("pointer", nearest + style.pointerBob, nearest, style.pointerPeriod, distance => rect.Position = direction * distance);
    }

    private PointerSide ResolveSide(PointerSide side)
    {
        if (side != PointerSide.Auto)
            return side;
        if (Node.Rect.Canvas?.Root.Rect is not { Height: > 0 } screen)
            return PointerSide.Top;
        return Node.Rect.ToOther(screen, Node.Rect.LocalArea.Centre).Y >= screen.LocalArea.Centre.Y ? PointerSide.Bottom : PointerSide.Top;
    }

    private void FollowSize(FtueHighlightStyle style)
    {
        if (_rings.Count > 0 && Vector2.Abs(Node.Rect.Size - _ringSize) is { X: >= SizeEpsilon } or { Y: >= SizeEpsilon })
            ApplyRings(style);
    }

    private void ApplyRings(FtueHighlightStyle style)
    {
        _ringSize = Node.Rect.Size;
        var (shorter, longer) = (Math.Min(_ringSize.X, _ringSize.Y), Math.Max(_ringSize.X, _ringSize.Y));
        var half = Math.Max(0, (shorter / 2) + style.framePadding);
        var isRoundish = shorter > 0 && longer <= RoundishMaxSize && longer / shorter <= RoundishMaxRatio;
        var isRound = style.frameShape == FrameShape.Pill || (style.frameShape == FrameShape.Auto && isRoundish);
        var isDrawn = style.frameSprite is null;
        foreach (var (ring, color) in _rings)
        {
            (ring.Sprite, ring.Color) = (style.frameSprite, isDrawn ? color.WithAlpha(0) : color);
            ring.Corners = isRound ? half : Math.Min(style.frameCornerRadius, half);
            ring.BorderWidth = isDrawn ? Math.Min(style.frameThickness, Math.Max(half, 1)) : 0;
            ring.BorderColor = color;
            // A faint fringe softens the edge.
            ring.FrameWidth = ring.BorderWidth * Maths.Clamp01(style.frameSoftness);
            ring.FrameColor = color.WithAlpha(color.A * FringeAlpha);
        }
    }
}
