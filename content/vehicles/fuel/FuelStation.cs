using System.Globalization;
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What the fuel stations of the plan offer: fuel at the pumps, between which nobody races, and prices that can be read from the road.</summary>
internal static class FuelStation
{
    /// <summary>Around the roof, so that one may halt at any side of the pumps.</summary>
    private static readonly Bounds Pumps = new(new(-12, -0.5f, -5), new(12, 4.5f, 13));

    [BuildsPlace("fuel")]
    public static void Build(Node site, Place place)
    {
        var zone = new Node("Pumps", site) { Layer = Layers.IgnoreRaycast };
        zone.Add<BoxCollider>(static box =>
        {
            box.Fit(Pumps);
            box.IsTrigger = true;
        });
        zone.Add<FuelStationZone>();
        zone.Add<Veltra_SpeedLimiter>();
        zone.OnMap(MapPOIType.FuelStation);
        CanisterRacks.AddTo(site, place);

        var board = new Node("Prices", site)
        {
            LocalPosition = new((place.Width / 2) - 3, 0, (place.Depth / 2) - 2),
            LocalRotation = Maths.Yaw(90),
        };
        foreach (var side in (ReadOnlySpan<float>)[0, 180])
            AddPrices(board, side);
    }

    private static void AddPrices(Node board, float side)
    {
        var balance = GameBalanceConfig.Instance;
        var face = new Node("Face", board) { LocalRotation = Maths.Yaw(side) };
        AddLine(face, 0, "fuel", balance.playerFuelPricePerLiter);
        AddLine(face, 1, "canister", balance.canisterPrice);
    }

    private static void AddLine(Node face, int line, string icon, int price)
    {
        const float metresPerUnit = 0.01f;
        var size = FuelStationModels.PriceLineSize / metresPerUnit;
        var words = Row(
                0,
                Icon(icon, 44),
                Space(),
                Text(string.Create(CultureInfo.InvariantCulture, $"${price}"), 44, FuelStationModels.PriceColor, FontWeight.Bold)
            )
            .Padded(new(8, 0))
            .Fill();
        var ground = Area(words).Size(size.X, size.Y).Named("Line");
        ground.Node.SetParent(face, keepPlace: false);
        // A board is read against its forward direction.
        ground.Node.SetLocalPlace(FuelStationModels.PriceLineAt(line), Maths.Yaw(180));
        ground.Node.LocalScale = new(metresPerUnit);
        ground.Node.Add<Canvas>(static canvas => canvas.IsInWorld = true);
    }
}
