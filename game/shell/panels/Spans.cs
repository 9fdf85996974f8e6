namespace Quarnby;

/// <summary>Places elements on a screen that grows with the window, such as that of a gaming table.</summary>
public static class Spans
{
    /// <summary>Between these shares of its parent, from the lower left.</summary>
    public static T Spanning<T>(this T element, float xMin, float yMin, float xMax, float yMax)
        where T : Component
    {
        var rect = element.Node.Rect;
        (rect.FitsWidth, rect.FitsHeight) = (false, false);
        (rect.AnchorMin, rect.AnchorMax) = (new(xMin, yMin), new(xMax, yMax));
        rect.SetOffsets(default, default);
        return element;
    }
}
