namespace Quarnby.Engine;

// How large the element would like to be.
public sealed partial class Rectangle
{
    private Vector2 _preferred;
    private int _preferredPassX = -1,
        _preferredPassY = -1;

    internal bool IsLayoutStale;

    /// <summary>From a fixed size (<see cref="LayoutItem"/>), the text, the picture or the children; else the size set by hand.</summary>
    internal float PreferredSize(int axis)
    {
        ref var pass = ref axis == 0 ? ref _preferredPassX : ref _preferredPassY;
        if (pass == Layouter.Pass)
            return _preferred[axis];
        _preferred[axis] = Measure(axis);
        pass = Layouter.Pass;
        return _preferred[axis];
    }

    private float Measure(int axis)
    {
        var item = Node.Get<LayoutItem>();
        if (item?.Size(axis) is { } wanted)
            return wanted;
        var largest = -1f;
        foreach (var component in Node.Components)
            // A text or picture that is switched off keeps its room: it comes back where it was.
            if (component is IMeasured measured && (component.IsEnabled || component is Graphic))
                largest = Math.Max(largest, measured.Measure(axis));
        if (largest < 0)
            largest = AnchorMin[axis] == AnchorMax[axis] ? ExtraSize[axis] : 0;
        return item?.Limit(axis, largest) ?? largest;
    }
}
