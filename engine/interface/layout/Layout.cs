/*
 * Measures how much room the children need and hands out their places, the width before the
 * height. RowOrColumn does both over Items. A new setting, or switching on or off, goes through
 * Changed, which marks the tree for the next settling.
 */
namespace Quarnby.Engine;

/// <summary>Places the children of its node, in their order. Inactive ones take no place.</summary>
public abstract class Layout : Component, IMeasured
{
    private readonly List<Rectangle> _items = [];

    public Insets Padding
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    /// <summary>Where the children sit when they don't fill the room.</summary>
    public Anchor Align
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    protected internal override void Activated() => Changed();

    protected internal override void Deactivated() => Changed();

    internal abstract void Arrange(int axis);

    float IMeasured.Measure(int axis) => Measure(axis);

    private protected abstract float Measure(int axis);

    /// <summary>
    /// Refills one list per layout: reading it again inside a loop over it would break that loop.
    /// </summary>
    private protected List<Rectangle> Items
    {
        get
        {
            _items.Clear();
            foreach (var child in Node.Children)
                if (
                    child.IsActive
                    && !child.IsDestroyed
                    && child.Get<Rectangle>() is { } rect
                    && child.Get<LayoutItem>() is not { IsFree: true }
                )
                    _items.Add(rect);
            return _items;
        }
    }

    /// <summary>
    /// Does nothing without a node or rectangle.
    /// </summary>
    private protected void Changed() => Node?.Get<Rectangle>()?.Reshaped();
}
