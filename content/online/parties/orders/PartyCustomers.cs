/*
 * Holds the fixed table of party customers and turns an entry into the contract record that an NPC
 * works with. PartyStands walks the table to build each stand and calls RecordOf for its data;
 * PartyCustomer.At searches the same table by place.
 */
using static Quarnby.Content.Errand;
using static Quarnby.ResourceType;

namespace Quarnby.Content;

/// <summary>
/// The customers of parties. None is ever locked, for every member must be able to deliver; the orders ask for the leader's level.
/// A customer shows four orders, and an order names a good only once.
/// </summary>
internal static class PartyCustomers
{
    private const float FirstRestMinutes = 30,
        RestMinutes = 60;

    /// <summary>
    /// Keep one customer to a place, because PartyCustomer.At returns the first match. A new entry
    /// gets its stand from PartyStands.AddTo, but its figure needs a PeoplesPlace attribute on
    /// PartyStands.People too.
    /// </summary>
    public static readonly PartyCustomer[] All =
    [
        new("artel_foreman", "party_square", 0, 10)
        {
            Look = new("artel_foreman") { Width = 1.1f },
            Orders =
            [
                ("party_boiler_house", Wants(Oil, 16)),
                ("party_winter_stock", Wants(Oil, 48).From(5)),
                ("party_town_square", Wants(Wood, 24).And(Stone, 24).And(Oil, 12).From(10)),
                ("party_bus_depot", Wants(Gasoline, 40).And(Oil, 20).From(14)),
            ],
        },
        new("artel_docker", "port_containers", 7, 14.5f)
        {
            Look = new("artel_docker"),
            Orders =
            [
                ("party_tug_repair", Wants(Oil, 36).And(Metal, 12).From(8)),
                ("party_fishing_fleet", Wants(Gasoline, 48).From(12)),
                ("party_convoy", Wants(Diesel, 48).And(Gasoline, 24).From(20)),
                ("party_ocean_tanker", Wants(HeavyFuelOil, 72).And(Lubricants, 16).From(42)),
            ],
        },
        new("artel_woodsman", "forest", 12, 47)
        {
            Look = new("artel_woodsman"),
            Orders =
            [
                ("party_log_drive", Wants(ResourceType.Log, 32).From(12)),
                ("party_bridge", Wants(Wood, 36).And(ResourceType.Log, 24).From(16)),
                ("party_dam", Wants(Boulder, 32).And(Diesel, 18).From(20)),
                ("party_rail_spur", Wants(Ore, 40).And(Metal, 24).And(Bitumen, 24).From(34)),
            ],
        },
    ];

    public static ContractNPCData RecordOf(PartyCustomer customer)
    {
        // The catalog makes one contract from each order, under the customer's id and the order's
        // id.
        var catalog = new ContractCatalog();
        var contracts = Array.ConvertAll(customer.Orders, order => catalog.RecordOf(customer.Id, order.Id, order.Errand));
        // Overwrites the rest on the finished contracts: 30 minutes where the lowest level is 1,
        // otherwise 60. The portrait below is a delegate, so no picture is drawn here.
        foreach (var contract in contracts)
            contract.cooldownRealMinutes = contract.minPlayerLevel == 1 ? FirstRestMinutes : RestMinutes;
        return new()
        {
            npcId = customer.Id,
            portrait = () => Pictures.Of(FigureKinds.Human, customer.Look, Photo.Portrait),
            contracts = contracts,
        };
    }
}
