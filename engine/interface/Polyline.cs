using System.Runtime.InteropServices;

namespace Quarnby.Engine;

/// <summary>A line with round ends and bends, through points of the element's own space. Seen through, it is darker at the bends.</summary>
public class Polyline : Graphic
{
    private readonly List<Vector2> _points = [];

    public float Width
    {
        get;
        set => this.Set(ref field, value)?.Redraw();
    } = 1;

    public ReadOnlySpan<Vector2> Points => CollectionsMarshal.AsSpan(_points);

    /// <summary>Copies them. Fewer than two make no line.</summary>
    public void SetPoints(ReadOnlySpan<Vector2> points)
    {
        if (points.SequenceEqual(Points))
            return;
        _points.Clear();
        if (points.Length >= 2)
            _points.AddRange(points);
        Redraw();
    }

    internal sealed override void Paint(Painter painter) => painter.Paint(this);
}
