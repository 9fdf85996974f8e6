namespace Quarnby.Content;

/// <summary>For the button that stands in the lower left corner on foot: it makes room for the chat.</summary>
internal sealed class BesideChat : Component
{
    protected override void LateFrame() =>
        (Node.Rect.Position, Node.Rect.Scale) = (new(ChatCorner.FreeFrom, Theme.ScreenEdge), ChatCorner.ButtonScale);
}
