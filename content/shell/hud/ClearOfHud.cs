namespace Quarnby.Content;

/// <summary>Hides a board that floats in the world while the left or upper part of the HUD lies over it: neither could be read.</summary>
internal sealed class ClearOfHud : Component
{
    private const float Left = Theme.ScreenEdge + HudLayout.DockWidth,
        Top = 210;

    protected override void LateFrame()
    {
        var (face, unit) = (Node.Child(0).Rect.ScreenArea, Interface.PixelsPerUnit);
        Get<Canvas>()!.IsVisible = face.X > Left * unit && face.Max.Y < Screen.Height - (Top * unit);
    }
}
