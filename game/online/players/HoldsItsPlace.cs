namespace Quarnby;

/// <summary>On a part of the HUD where other players come into sight: the buttons beside them give way to it.</summary>
public sealed class HoldsItsPlace : Component
{
    private static readonly List<HoldsItsPlace> Shown = [];

    public static void AddAreasTo(List<Area> areas)
    {
        foreach (var part in Shown)
            areas.Add(part.Node.Rect.ScreenArea);
    }

    [AtStart(StartStage.Earliest)]
    private static void Reset() => Shown.Clear();

    protected override void Activated() => Shown.Add(this);

    protected override void Deactivated() => Shown.Remove(this);
}
