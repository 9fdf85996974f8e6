using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The round badge above someone whom the player can deal with.</summary>
internal static class OverheadMarker
{
    /// <summary>None where nothing draws.</summary>
    public static Node? PutOn(Node person, string icon, Color color, Vector3 at)
    {
        if (!GraphicsSettings.CanDraw)
            return null;
        var marker = new Node("Marker", person) { LocalPosition = at, LocalScale = new(0.006f) };
        marker.Add<Canvas>(static canvas => canvas.IsInWorld = true);
        marker.Rect.Holding(Area(Icon(icon, 52).At(Anchor.Centre)).Size(84, 84).At(Anchor.Centre).On(color, Theme.Corners.Round));
        return marker;
    }
}
