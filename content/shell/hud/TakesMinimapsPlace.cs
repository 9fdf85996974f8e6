namespace Quarnby.Content;

/// <summary>On what stands beside the minimap: indoors, where there is none, it moves to the screen's edge.</summary>
internal sealed class TakesMinimapsPlace : Component
{
    protected override void Activated()
    {
        WhileActive.Listen(ApartmentHudMode.OnChanged, Move);
        Move();
    }

    private void Move() =>
        Node.Rect.Position = Node.Rect.Position with { X = ApartmentHudMode.IsApplied ? Theme.ScreenEdge : HudLayout.BesideMinimap };
}
