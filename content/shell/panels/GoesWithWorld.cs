namespace Quarnby.Content;

/// <summary>On the canvas of the HUD: a window that leaves only a picture of the world hides it, as the casino's tables do.</summary>
internal sealed class GoesWithWorld : Component
{
    private Canvas _canvas = null!;

    protected override void Created() => _canvas = Get<Canvas>()!;

    protected override void LateFrame() => _canvas.IsVisible = !HidesWorld.IsPicture && !CasinoHudMode.IsApplied;
}
