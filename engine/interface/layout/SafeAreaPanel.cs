namespace Quarnby.Engine;

/// <summary>
/// Keeps an element that holds the HUD within what can be seen well: off notches and round corners, and not at the far
/// ends of a very wide screen.
/// </summary>
public sealed class SafeAreaPanel : Component
{
    private const float WidestAspect = 21f / 9;

    private Insets? _room;

    protected internal override void Activated() => Follow();

    protected internal override void LateFrame() => Follow();

    private void Follow()
    {
        var unsafePixels = Screen.Unsafe;
        var aside = Math.Max(0, (Screen.Width - (Screen.Height * WidestAspect)) / 2);
        var room = new Insets(Math.Max(aside, unsafePixels.X), unsafePixels.W, Math.Max(aside, unsafePixels.Z), unsafePixels.Y).Over(
            Interface.PixelsPerUnit
        );
        if (room == _room)
            return;
        _room = room;
        Node.Rect.Cover(room);
    }
}
