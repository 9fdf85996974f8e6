namespace Quarnby;

/// <summary>Shrinks a panel that the screen has no room for. What fitters above it have shrunk already is not shrunk again.</summary>
public sealed class PanelWidthFitter : Component
{
    private const float MinFactor = 0.1f;

    public FitMode mode;

    /// <summary>The width of the canvas from which on the panel has its full size.</summary>
    public float referenceWidth = 1920;
    public float screenPadding = 24;
    public bool fitHeight = true;

    private readonly List<PanelWidthFitter> _ancestors = [];
    private Node? _parent;
    private Rectangle? _canvasRect;
    private Vector2 _baseScale = Vector2.One;
    private Vector2 _basePosition;
    private Vector2 _baseSizeDelta;
    private Room? _fittedTo;
    private bool _warnedStretch;

    public enum FitMode
    {
        ShrinkToScreen,

        /// <summary>Also for strips that stretch over their parent: they still reach both sides.</summary>
        ReferenceWidth,
    }

    /// <param name="Measured">The panel's own size, or its parent's for <see cref="FitMode.ReferenceWidth"/>.</param>
    private readonly record struct Room(Vector2 Canvas, Vector2 Measured, float AncestorFactor);

    /// <summary>1 is the full size.</summary>
    public float AppliedFactor { get; private set; } = 1;

    private Rectangle Rect => Node.Rect;

    protected override void Created() => (_baseScale, _basePosition, _baseSizeDelta) = (Rect.Scale, Rect.Position, Rect.ExtraSize);

    protected override void Activated() => Fit();

    protected override void LateFrame()
    {
        if (Node.Parent != _parent || (_canvasRect is not null && MeasureRoom(_canvasRect) != _fittedTo))
            Fit();
        else if (_canvasRect is not null)
            KeepScale();
    }

    protected override void Deactivated()
    {
        if (mode != FitMode.ReferenceWidth)
            return;
        AppliedFactor = 1;
        (Rect.Scale, Rect.Position, Rect.ExtraSize) = (_baseScale, _basePosition, _baseSizeDelta);
    }

    public void Fit()
    {
        if (Node.Parent != _parent || _canvasRect is null)
            LookAbove();
        if (_canvasRect is null)
            return;
        var room = MeasureRoom(_canvasRect);
        _fittedTo = room;
        if (mode == FitMode.ShrinkToScreen)
            ShrinkToScreen(room);
        else
            FollowReferenceWidth(room);
        KeepScale();
    }

    private void LookAbove()
    {
        _parent = Node.Parent;
        _canvasRect = _parent?.GetInParents<Canvas>()?.Root.Rect;
        if (_canvasRect is null)
            Log.Warning($"[PanelWidthFitter] '{Node.Name}': канвас-родитель не найден, фиттер неактивен.", this);
        _ancestors.Clear();
        for (var above = _parent; above is not null; above = above.Parent)
            if (above.Get<PanelWidthFitter>() is { } fitter)
                _ancestors.Add(fitter);
    }

    private Room MeasureRoom(Rectangle canvas)
    {
        var factor = 1f;
        foreach (var fitter in _ancestors)
            factor *= fitter.Live?.AppliedFactor ?? 1;
        return new(canvas.Size, (mode == FitMode.ShrinkToScreen ? Rect : Rect.Parent ?? canvas).Size, factor);
    }

    private void ShrinkToScreen(Room room)
    {
        if (!Maths.Approximately(Rect.AnchorMin.X, Rect.AnchorMax.X) || !Maths.Approximately(Rect.AnchorMin.Y, Rect.AnchorMax.Y))
        {
            WarnOfStretch();
            return;
        }
        var free = room.Canvas - new Vector2(2 * screenPadding);
        var needed = room.Measured * room.AncestorFactor;
        if (needed.X <= 0 || free.X <= 0)
            return;
        AppliedFactor = MathF.Min(1, free.X / needed.X);
        if (fitHeight && needed.Y > 0 && free.Y > 0)
            AppliedFactor = MathF.Min(AppliedFactor, free.Y / needed.Y);
    }

    private void FollowReferenceWidth(Room room)
    {
        var share = referenceWidth > 0 ? MathF.Min(1, room.Canvas.X / referenceWidth) : 1;
        AppliedFactor = Math.Clamp(share / MathF.Max(room.AncestorFactor, MinFactor), MinFactor, 1);
        Rect.Position = _basePosition * AppliedFactor;
        Rect.ExtraSize = _baseSizeDelta + (((1 / AppliedFactor) - 1) * room.Measured * (Rect.AnchorMax - Rect.AnchorMin));
    }

    /// <summary>A panel that is coming up or bouncing may finish first.</summary>
    private void KeepScale()
    {
        if (!Rect.IsScaling)
            Rect.Scale = _baseScale * AppliedFactor;
    }

    private void WarnOfStretch()
    {
        if (_warnedStretch)
            return;
        _warnedStretch = true;
        Log.Warning(
            $"[PanelWidthFitter] '{Node.Name}': стретч-якоря — режим ShrinkToScreen пропущен. Для полос во всю ширину выбери режим ReferenceWidth.",
            this
        );
    }
}
