using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The parking spots in the bays of the player's garage, with a board above each.</summary>
internal static class Garage
{
    private const int Spots = 16;
    private const float BoardHeight = 4.85f,
        UnitsPerMetre = 100;

    [BuildsPlace("garage")]
    public static void Build(Node site, Place place)
    {
        site.OnMap("poi_garage", "garage", MapPoints.Work);
        var front = (place.Depth / -2) + StorageModels.BayDepth + 1;
        for (var i = 0; i < Spots; i++)
        {
            var spot = new Node($"Spot {i + 1}", site)
            {
                LocalPosition = new((i - ((Spots - 1) / 2f)) * StorageModels.BayWidth, 0, front - (StorageModels.BayDepth / 2)),
            };
            AddMarker(spot, i);
        }
    }

    public static List<Node?> FindSpots(Scene scene)
    {
        var spots = new List<Node?>();
        foreach (var root in scene.Roots)
            for (var i = 1; root.Find($"garage/Spot {i}") is { } spot; i++)
                spots.Add(spot);
        return spots;
    }

    /// <summary>Used from the front of the spot, where one stands before the vehicle.</summary>
    private static void AddMarker(Node spot, int index)
    {
        var marker = new Node("Marker", spot) { LocalPosition = new(0, 0, StorageModels.BayDepth / 2) };
        marker.AddBoxTrigger(new(2.4f, 2, 1.6f), new(0, 1, 0));
        var ground = new Node("Board", marker)
        {
            LocalPosition = new(0, BoardHeight, 0.25f),
            LocalRotation = Maths.Yaw(180),
            LocalScale = new(1 / UnitsPerMetre),
        };
        ground.Add<Canvas>(static c => c.IsInWorld = true);
        ground.Rect.Size(264, 72).On(Theme.Panel, Theme.Corners.Tile, static board => board.CatchesTaps = false);
        var price = Text("", 30, Theme.Gold, FontWeight.Bold);
        var locked = Text("", 22, Theme.Text2);
        var occupied = Sign(index, "truck_front", Theme.Text);
        var free = Sign(index, "check", Theme.Good);
        var buy = Sign(index, "buy", Theme.Gold, price);
        var closed = Sign(index, "lock", Theme.Text2, locked);
        ground.Rect.Holding(occupied, free, buy, closed);
        marker.Add<GarageSlotMarker>(m =>
        {
            m.spotIndex = index;
            m.occupiedRoot = occupied.Node;
            m.freeRoot = free.Node;
            m.buyRoot = buy.Node;
            m.lockedRoot = closed.Node;
            (m.buyPriceText, m.lockedText) = (price, locked);
        });
    }

    private static Row Sign(int index, string icon, Color color, Label? text = null) =>
        Row(10, Text($"P{index + 1}", 44, color, FontWeight.Bold), Icon(icon, 36, color), text).Aligned(Anchor.Centre).Fill().Hidden();
}
