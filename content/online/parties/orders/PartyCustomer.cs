namespace Quarnby.Content;

/// <summary>One who orders from parties: where he stands on a place, in its axes, and what he wants, by the contracts' ids.</summary>
internal sealed record PartyCustomer(string Id, string PlaceId, float Right, float Ahead)
{
    public required PersonLook Look { get; init; }
    public required (string Id, Errand Errand)[] Orders { get; init; }

    public static PartyCustomer At(Place place) => Array.Find(PartyCustomers.All, customer => customer.PlaceId == place.Id)!;
}
