namespace Quarnby;

/// <summary>Where the passengers of a real vehicle sit.</summary>
public sealed class PassengerSeatPoints : Component
{
    public Node?[] points = new Node?[GhostPassengerAnchors.SlotCount];

    public Node? GetPoint(int slot) => points.ElementAtOrDefault(slot).Live;

    public Node?[] GetPoints() => [.. points];

    public void SetPoints(Node?[] newPoints) => points = newPoints;
}
