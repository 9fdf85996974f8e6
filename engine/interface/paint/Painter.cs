namespace Quarnby.Engine;

/// <summary>Walks over a canvas and writes down what there is to draw.</summary>
internal sealed partial class Painter
{
    private QuadList _quads = null!;
    private Canvas _canvas = null!;
    private float _unit,
        _alpha,
        _restingScale;
    private int _clip;
    private bool _isInWorld,
        _takesAllPictures;

    /// <param name="unit">Pixels for each unit.</param>
    /// <param name="wholly">With all pictures, even if many have to be taken first.</param>
    public void Paint(Canvas canvas, float unit, bool wholly)
    {
        _canvas = canvas;
        _quads = canvas.Quads;
        _unit = unit;
        _clip = 0;
        _takesAllPictures = wholly;
        (_alpha, _restingScale) = StateAbove(canvas.Node);
        _isInWorld = canvas.Root.IsInWorld;
        _clipAreas.Clear();
        _clipAreas.Add((Everywhere, Everywhere));
        canvas.IsPictureStale = false;
        _quads.Clear();
        Walk(canvas.Node);
    }

    private static (float Alpha, float Scale) StateAbove(Node node)
    {
        var (alpha, scale) = (1f, 1f);
        for (var above = node.Parent; above?.Get<Rectangle>() is { } rect; above = above.Parent)
        {
            if (above.Get<AlphaGroup>() is { IsEnabled: true } group)
                alpha *= group.Alpha;
            scale *= rect.RestingScale.X;
        }
        return (alpha, scale);
    }

    private void Walk(Node node)
    {
        if (!node.IsActive || node.IsDestroyed || node.Get<Rectangle>() is not { } rect)
            return;
        if (node != _canvas.Node && node.Get<Canvas>() is { } canvas)
        {
            if (canvas.HasOwnOrder)
                canvas.IsPictureStale = true;
            if (canvas.HasOwnOrder || !canvas.IsVisible)
                return;
        }
        var (alpha, scale, clip) = (_alpha, _restingScale, _clip);
        if (node.Get<AlphaGroup>() is { IsEnabled: true } group)
            _alpha *= group.Alpha;
        if (_alpha > 0.002f)
        {
            _restingScale *= rect.RestingScale.X;
            var mask = node.Get<Mask>();
            if (mask is { IsEnabled: false })
                mask = null;
            foreach (var component in node.Components)
                if (component is Graphic { IsEnabled: true } graphic && mask is not { ShowsImage: false })
                    graphic.Paint(this);
            if (mask is not null)
                _clip = ClipTo(rect, node.Get<Image>());
            foreach (var child in node.Children)
                Walk(child);
        }
        _alpha = alpha;
        _restingScale = scale;
        _clip = clip;
    }

    private int ClipTo(Rectangle rect, Image? image)
    {
        var box = BoxOf(rect);
        var clip = new ClipShape
        {
            HalfSize = box.Size / 2,
            Corners = Math.Min((image?.Corners ?? 0) * _unit * _restingScale, Math.Min(box.Size.X, box.Size.Y) / 2),
            Outer = _clip,
        };
        var matrix = new Matrix3x2(box.Right.X, box.Right.Y, box.Up.X, box.Up.Y, box.Centre.X, box.Centre.Y);
        if (!Matrix3x2.Invert(matrix, out var inverse))
            return _clip;
        clip.Turn = new(inverse.M11, inverse.M12, inverse.M21, inverse.M22);
        clip.Offset = inverse.Translation;
        if (image?.Sprite.Live is { } sprite && Atlas.Picture(sprite, box.Size.X, box.Size.Y) is { Size.X: > 0 } spot)
            (clip.Picture, clip.Page) = (spot.Uv, (float)spot.Page);
        RememberClip(box, clip.Corners, clip.Page > 0);
        return _quads.Add(clip);
    }

    /// <summary>A rectangle on the picture. At rest and upright, its edges lie between pixels.</summary>
    private readonly record struct Box(Vector2 Corner, Vector2 Size, Vector2 Right, Vector2 Up)
    {
        public Vector2 Centre => Corner + (Right * Size.X / 2) + (Up * Size.Y / 2);
        public bool IsUpright => Right.Y == 0 && Up.X == 0;
    }

    private Box BoxOf(Rectangle rect)
    {
        var (area, matrix) = (rect.LocalArea, rect.ToCanvas);
        var from = Vector2.Transform(area.Min, matrix) * _unit;
        var unit = _unit * _restingScale;
        if (
            matrix.M12 == 0
            && matrix.M21 == 0
            && Math.Abs(matrix.M11 - _restingScale) < 1e-4f
            && Math.Abs(matrix.M22 - _restingScale) < 1e-4f
        )
        {
            var to = Vector2.Transform(area.Max, matrix) * _unit;
            var (low, high) = (Round(from), Round(to));
            // A line that is there at all is at least a pixel wide.
            if (to.X > from.X)
                high.X = Math.Max(high.X, low.X + 1);
            if (to.Y > from.Y)
                high.Y = Math.Max(high.Y, low.Y + 1);
            return new(low, high - low, Vector2.UnitX, Vector2.UnitY);
        }
        return new(
            from,
            area.Size * unit,
            new Vector2(matrix.M11, matrix.M12) / _restingScale,
            new Vector2(matrix.M21, matrix.M22) / _restingScale
        );
    }

    private static Vector2 Round(Vector2 point) => new(MathF.Floor(point.X + 0.5f), MathF.Floor(point.Y + 0.5f));

    private uint Faded(Color color) => color.WithAlpha(color.A * _alpha).Packed;

    private static Color Tinted(Color color, Color tint) => new(color.R * tint.R, color.G * tint.G, color.B * tint.B, color.A * tint.A);
}
