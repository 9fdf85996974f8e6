using static Quarnby.BilliardShapes;

namespace Quarnby;

/// <summary>The cue ball's face with a dot where the tip will meet it. While it is held, a large copy shows in the middle.</summary>
public sealed class BilliardSpinWidget : OneFingerControl
{
    private const float ZoomAway = 0.85f;

    public Image dot = null!;
    public Label? label;
    public AlphaGroup? zoomGroup;
    public Image? zoomDot;
    public float zoomFadeSeconds = 0.12f;

    /// <summary>Of a dot that is low enough for a jump.</summary>
    public Color jumpDotColor = new(0.45f, 0.95f, 1);

    private float _jumpThreshold = 0.75f;
    private Color? _dotColor;

    public Signal<Vector2> OnSpinChanged { get; } = new();

    /// <summary>Within the unit disc: right and up.</summary>
    public Vector2 Spin { get; private set; }

    /// <summary>The widget is the face; whoever builds it places its parent, "SpinWidget".</summary>
    public static BilliardSpinWidget Build(Node parent, Font? font, string label, float size, float zoomSize)
    {
        var holder = PartyUiBuild.CreateRect("SpinWidget", parent).Node;
        var face = Face(holder, size, out var dot).Standing(new(0.5f, 0), 0, size, size);
        face.CatchesTaps = true;
        var widget = face.Add<BilliardSpinWidget>(w => (w.dot, w.label) = (dot, Caption(face.Node, font, label)));
        if (zoomSize <= 0)
            return widget;
        var zoom = Disc("SpinZoom", parent, new(0, 0, 0, 0.45f), 1.12f * zoomSize).Hidden();
        Face(zoom.Node, zoomSize, out widget.zoomDot);
        widget.zoomGroup = zoom.Add<AlphaGroup>(static group => (group.CatchesTaps, group.IsInteractable) = (false, false));
        return widget;
    }

    protected override void Deactivated()
    {
        DropPointer();
        zoomGroup.Live?.Node.IsActive = false;
    }

    public void SetLabel(string text) => label?.Text = text;

    public void ResetSpin() => SetSpin(default);

    /// <summary>0: no dot is low enough.</summary>
    public void SetJumpThreshold(float threshold)
    {
        _jumpThreshold = threshold > 0 ? threshold : float.MaxValue;
        SetSpin(Spin);
    }

    /// <summary>As the player does; a point beyond the rim comes to lie on it.</summary>
    public void MoveDot(Vector2 to)
    {
        SetSpin(to.LengthSquared() > 1 ? Vector2.Normalize(to) : to);
        OnSpinChanged.Raise(Spin);
    }

    protected override void Down(PointerEvent pointer)
    {
        ShowZoom();
        Moved(pointer);
    }

    protected override void Moved(PointerEvent pointer) =>
        MoveDot((Node.Rect.ToLocal(pointer.Position) - Node.Rect.LocalArea.Centre) / Vector2.Max(Node.Rect.Size / 2, Vector2.One));

    protected override void Up(PointerEvent pointer) => HideZoom();

    private static Image Face(Node parent, float size, out Image dot)
    {
        var face = Disc("Ball", parent, new(0.96f, 0.95f, 0.9f, 0.96f), size);
        var (hair, thickness) = (Color.Black.WithAlpha(0.18f), MathF.Max(2, 0.012f * size));
        Centred("CrossH", face.Node, hair, 0.9f * size, thickness);
        Centred("CrossV", face.Node, hair, thickness, 0.9f * size);
        dot = Disc("Dot", face.Node, new(0.85f, 0.12f, 0.12f), 0.18f * size);
        return face;
    }

    private void SetSpin(Vector2 spin)
    {
        Spin = spin;
        _dotColor ??= dot.Color;
        var color = -spin.Y >= _jumpThreshold ? jumpDotColor : _dotColor.Value;
        PlaceDot(dot, color);
        PlaceDot(zoomDot, color);
    }

    private void PlaceDot(Image? point, Color color)
    {
        if (point?.Rect.Parent is not { } face)
            return;
        point.Rect.Position = Spin * MathF.Max(0, (face.Width - point.Rect.Width) / 2);
        point.Color = color;
    }

    private void ShowZoom()
    {
        if (zoomGroup is null)
            return;
        if (!zoomGroup.Node.IsActive)
        {
            zoomGroup.Alpha = 0;
            zoomGroup.Node.Rect.Scale = new(ZoomAway);
            zoomGroup.Node.IsActive = true;
        }
        zoomGroup.FadeTo(1, zoomFadeSeconds);
        zoomGroup.Node.Rect.ScaleTo(1, zoomFadeSeconds).With(Ease.OutBack);
    }

    private void HideZoom()
    {
        if (zoomGroup is not { Node.IsActive: true } zoom)
            return;
        zoom.FadeTo(0, zoomFadeSeconds).Then(() => zoom.Node.IsActive = false);
        zoom.Node.Rect.ScaleTo(ZoomAway, zoomFadeSeconds);
    }
}
