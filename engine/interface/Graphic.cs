namespace Quarnby.Engine;

/// <summary>Something visible on a canvas.</summary>
public abstract class Graphic : Component
{
    private Rectangle? _rect;

    public Rectangle Rect => _rect ??= Node.Rect;

    public Color Color
    {
        get;
        set => this.Set(ref field, value)?.Redraw();
    } = Color.White;

    /// <summary>A tap here reaches this element, or the nearest one above that listens; what lies below gets none.</summary>
    public bool CatchesTaps { get; set; } = true;

    /// <summary>Multiplies the colour; buttons tint with it.</summary>
    internal Color Tint
    {
        get;
        set => this.Set(ref field, value)?.Redraw();
    } = Color.White;

    protected internal override void Activated() => Redraw();

    protected internal override void Deactivated() => Redraw();

    internal abstract void Paint(Painter painter);

    internal void Redraw()
    {
        if (Node is not null)
            Canvas.MarkPicture(Node);
    }

    /// <summary>For what also changes the room that the element needs.</summary>
    private protected void Resized()
    {
        Redraw();
        if (Node?.Get<Rectangle>() is { } rect)
            Layouter.MarkStale(rect);
    }
}
