using System.Runtime.InteropServices;

namespace Quarnby;

/// <summary>A route on a map, with a dark outline. It begins clear of the player's arrow and ends short of the target's marker.</summary>
public sealed class MapRouteLine : Component
{
    private const float ShortestShown = 5;

    public Color lineColor = new(0.2f, 0.6f, 1, 0.9f);
    public float lineWidth = 6;
    public bool drawOutline = true;
    public Color outlineColor = new(0, 0, 0, 0.5f);

    /// <summary>On each side.</summary>
    public float outlineExtraWidth = 3;
    public float startOffset = 12;
    public float endOffset = 10;

    private readonly List<Vector2> _trimmed = [];
    private UIPathLine? _outline,
        _main;

    public bool IsActive { get; private set; }

    protected override void Created()
    {
        Node.Rect.PlaceAt(Anchor.Centre);
        Node.Rect.ExtraSize = Vector2.Zero;
        _outline = drawOutline ? AddLine("OutlineLine") : null;
        _main = AddLine("MainLine");
    }

    /// <summary>In the map's own units.</summary>
    public void SetPath(ReadOnlySpan<Vector2> points)
    {
        var total = 0f;
        for (var i = 1; i < points.Length; i++)
            total += Vector2.Distance(points[i - 1], points[i]);
        if (total < startOffset + endOffset + ShortestShown)
        {
            Hide();
            return;
        }
        TrimPath(points, startOffset, total - endOffset);
        IsActive = true;
        Show(drawOutline ? _outline : null, lineWidth + (2 * outlineExtraWidth), outlineColor);
        Show(_main, lineWidth, lineColor);
    }

    /// <summary>Straight from the origin.</summary>
    public void SetTarget(Vector2 point) => SetPath([Vector2.Zero, point]);

    public void Hide()
    {
        IsActive = false;
        foreach (var line in (ReadOnlySpan<UIPathLine?>)[_outline, _main])
        {
            line?.Clear();
            line?.Node.IsActive = false;
        }
    }

    public void SetColor(Color color) => lineColor = color;

    public void SetWidth(float width) => lineWidth = Math.Max(width, 1);

    private UIPathLine AddLine(string name)
    {
        var line = new Node(name, Node) { IsActive = false }.Add<UIPathLine>();
        line.Rect.ExtraSize = Vector2.Zero;
        return line;
    }

    private void Show(UIPathLine? line, float width, Color color)
    {
        if (line is null)
            return;
        line.SetWidth(width);
        line.SetLineColor(color);
        line.SetPoints(CollectionsMarshal.AsSpan(_trimmed));
        line.Node.IsActive = true;
    }

    /// <summary>Keeps what lies between two distances along the path.</summary>
    private void TrimPath(ReadOnlySpan<Vector2> points, float from, float to)
    {
        _trimmed.Clear();
        var reached = 0f;
        for (var i = 1; i < points.Length && reached < to; i++)
        {
            var before = reached;
            reached += Vector2.Distance(points[i - 1], points[i]);
            if (reached <= from)
                continue;
            if (_trimmed.Count == 0)
                _trimmed.Add(Vector2.Lerp(points[i - 1], points[i], Maths.InverseLerp(before, reached, from)));
            _trimmed.Add(reached < to ? points[i] : Vector2.Lerp(points[i - 1], points[i], Maths.InverseLerp(before, reached, to)));
        }
    }
}
