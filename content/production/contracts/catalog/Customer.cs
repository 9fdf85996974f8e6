namespace Quarnby.Content;

/// <summary>One who orders: where his yard is, from when on he orders, and what.</summary>
/// <param name="OilSold">Barrels that the player must have sold.</param>
internal sealed record Customer(string Id, string PlaceId, int Level, int OilSold)
{
    public string Unlock { get; init; } = SystemUnlockManager.Contracts;
    public required PersonLook Look { get; init; }
    public required Errand[] Story { get; init; }

    /// <summary>Offered in turn. The first and the fifth ask for crude alone and for no level, so that every list has one of them.</summary>
    public required Errand[] Regular { get; init; }
    public Errand[] Crafted { get; init; } = [];

    /// <summary>It stands under his name, and on the board at his gate.</summary>
    public string YardKey => $"npc_{Id}_role";

    public static Customer At(Place place) => Array.Find(Customers.All, customer => customer.PlaceId == place.Id)!;
}
