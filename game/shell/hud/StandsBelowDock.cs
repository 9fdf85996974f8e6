namespace Quarnby;

/// <summary>For what appears in the lower left corner: the items of the <see cref="HudLeftDock"/> leave it its room.</summary>
public sealed class StandsBelowDock : Component
{
    protected override void Started() => HudLeftDock.Instance?.GiveWayTo(Node.Rect);
}
