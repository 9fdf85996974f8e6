namespace Quarnby;

/// <summary>What the controls of the pool panel are built of.</summary>
internal static class BilliardShapes
{
    /// <summary>With the middle of its lower edge so many units above a point of its parent.</summary>
    internal static T Standing<T>(this T element, Vector2 anchor, float above, float width, float height)
        where T : Component
    {
        var rect = element.Node.Rect;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (anchor, anchor, new(0.5f, 0));
        (rect.ExtraSize, rect.Position) = (new(width, height), new(0, above));
        return element;
    }

    internal static Image Shape(string name, Node parent, Color color) => PartyUiBuild.CreateImage(name, parent, color, raycast: false);

    /// <summary>In the middle of its parent.</summary>
    internal static Image Centred(string name, Node parent, Color color, float width, float height)
    {
        var shape = Shape(name, parent, color).Spanning(0.5f, 0.5f, 0.5f, 0.5f);
        shape.Rect.ExtraSize = new(width, height);
        return shape;
    }

    internal static Image Disc(string name, Node parent, Color color, float size) =>
        Centred(name, parent, color, size, size).But(static disc => disc.Corners = Theme.Corners.Round);

    /// <summary>Just above a control.</summary>
    internal static Label Caption(Node control, Font? font, string text)
    {
        var label = PartyUiBuild.CreateText("Label", control, 18, PartyUiBuild.TextSub, Anchor.Centre, font).Spanning(0, 1, 1, 1);
        (label.Rect.Pivot, label.Rect.ExtraSize, label.Rect.Position) = (new(0.5f, 0), new(0, 26), new(0, 4));
        (label.Text, label.MinFontSize) = (text, 10);
        return label;
    }
}
