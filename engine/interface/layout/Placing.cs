using System.Diagnostics.CodeAnalysis;

namespace Quarnby.Engine;

/// <summary>
/// Says in one line where an element goes and what it holds. Every call gives the element back, so that a layout reads
/// like its picture: <c>Text("Топливо", 20).Named("Fuel").At(Anchor.TopLeft, 24, 24)</c>.
/// </summary>
public static class Placing
{
    public static T Named<T>(this T element, string name)
        where T : Component
    {
        element.Node.Name = name;
        return element;
    }

    /// <summary>Keeps the element under a name of the layout: <c>.Out(out var title)</c>.</summary>
    public static T Out<T>(this T element, out T same)
        where T : Component => same = element;

    /// <summary>Keeps the element in a field of its panel: <c>.Into(ref panel.title)</c>.</summary>
    public static T Into<T>(this T element, [NotNull] ref T? field)
        where T : Component => field = element;

    /// <summary>Adds a component beside and sets it up: <c>.With((Mask mask) => mask.ShowsImage = true)</c>.</summary>
    public static T With<T, TOther>(this T element, Action<TOther> configure)
        where T : Component
        where TOther : Component, new()
    {
        element.Node.Add(configure);
        return element;
    }

    /// <summary>Changes more of the element itself.</summary>
    public static T But<T>(this T element, Action<T> change)
        where T : Component
    {
        change(element);
        return element;
    }

    public static T Holding<T>(this T element, params ReadOnlySpan<Component?> children)
        where T : Component
    {
        foreach (var child in children)
            child?.Node.SetParent(element.Node, keepPlace: false);
        return element;
    }

    /// <summary>At one of nine places of its parent; positive distances lead inward. In a row or column it takes no place there.</summary>
    public static T At<T>(this T element, Anchor anchor, float x = 0, float y = 0)
        where T : Component
    {
        element.Node.Rect.PlaceAt(anchor, x, y);
        Item(element).IsFree = true;
        return element;
    }

    /// <summary>Covers its parent but for some room at the sides.</summary>
    public static T Fill<T>(this T element, Insets room = default)
        where T : Component
    {
        var rect = element.Node.Rect;
        (rect.FitsWidth, rect.FitsHeight) = (false, false);
        rect.Cover(room);
        Item(element).IsFree = true;
        return element;
    }

    public static T Size<T>(this T element, float width, float height)
        where T : Component => element.Width(width).Height(height);

    public static T Width<T>(this T element, float width)
        where T : Component
    {
        var rect = element.Node.Rect;
        (rect.FitsWidth, rect.ExtraSize) = (false, rect.ExtraSize with { X = width });
        Item(element).Width = width;
        return element;
    }

    public static T Height<T>(this T element, float height)
        where T : Component
    {
        var rect = element.Node.Rect;
        (rect.FitsHeight, rect.ExtraSize) = (false, rect.ExtraSize with { Y = height });
        Item(element).Height = height;
        return element;
    }

    public static T MinWidth<T>(this T element, float width)
        where T : Component
    {
        Item(element).MinWidth = width;
        return element;
    }

    /// <summary>A text goes on in the next line from here on.</summary>
    public static T MaxWidth<T>(this T element, float width)
        where T : Component
    {
        Item(element).MaxWidth = width;
        return element;
    }

    /// <summary>Takes the room that its row or column has left, shared with others that grow.</summary>
    public static T Grow<T>(this T element, float share = 1)
        where T : Component
    {
        Item(element).Grow = share;
        return element;
    }

    /// <summary>Switched off until something shows it.</summary>
    public static T Hidden<T>(this T element)
        where T : Component
    {
        element.Node.IsActive = false;
        return element;
    }

    /// <summary>Room between the edge of a row, column or grid and its children.</summary>
    public static T Padded<T>(this T layout, Insets padding)
        where T : Layout
    {
        layout.Padding = padding;
        return layout;
    }

    public static T Aligned<T>(this T layout, Anchor anchor)
        where T : Layout
    {
        layout.Align = anchor;
        return layout;
    }

    private static LayoutItem Item(Component element) => element.Node.GetOrAdd<LayoutItem>();
}
