/*
 * Holds the table from which ContractCatalog makes the customers' records, and which Customer.At
 * searches by place. Wants starts an errand and the calls chained to it each return a changed
 * copy: And adds a good, while From, Gives and GivesGems set one value, so a second Gives would
 * replace the first. The catalog joins a customer's three lists into one, story first, then
 * regular, then crafted. Money, orders, exp and rest are not written here, because the catalog
 * works them out from the goods; gems and gifts are taken over as they stand.
 */
using static Quarnby.Content.Errand;
using static Quarnby.ResourceType;

namespace Quarnby.Content;

/// <summary>
/// The customers, in the order of the board. A contract's place in its list is its id, which is saved and names its texts:
/// add new ones at the end.
/// </summary>
internal static class Customers
{
    /// <summary>
    /// Ids are counted from 1 within each list: the builder's second errands become builder_s2,
    /// builder_02 and builder_c2, so an errand put in before them would take over their ids. A
    /// customer's Level is the floor for all his contracts: the fisherman's From(12) still gives
    /// 18, while his From(26) gives 26. Keep each PlaceId to one customer, as Customer.At returns
    /// the first match, and ask it only for places named here, since it has no customer to give for
    /// others. A new customer also needs a text under npc_, his id and _role.
    /// </summary>
    public static readonly Customer[] All =
    [
        new("npz_buyer", "customer_npz", Level: 1, OilSold: 0)
        {
            // Look, Story and Regular must be set, or the code does not compile. Unlock and
            // Crafted may be left out: they fall back to SystemUnlockManager.Contracts and to an
            // empty list, as with the radio operator. The amounts also decide the picture. One
            // kind of goods is piled one pack wide below 3, two wide below 10 and three wide from
            // there, with a second layer one pack shorter. So TurboPump 1 shows one pack, Oil 6
            // three and Oil 12 five, and Oil 16, 24 and 48 share the pile of Oil 12. Two kinds are
            // piled two wide at the most.
            Look = new("customer_npz_buyer") { Moustache = true },
            Story = [Wants(Oil, 4), Wants(Oil, 16).From(4).Gives(Metal, 10)],
            Regular =
            [
                Wants(Oil, 6),
                Wants(Oil, 12).From(3),
                Wants(Gasoline, 8).From(6),
                Wants(Oil, 16).From(5).Gives(Metal, 3),
                Wants(Oil, 8),
                Wants(Oil, 24).From(10).Gives(Metal, 5),
                Wants(Metal, 8).From(14),
                Wants(Oil, 48).From(22).GivesGems(2),
            ],
            Crafted = [Wants(Pipes, 6), Wants(RepairKit, 5), Wants(TurboPump, 1).GivesGems(10)],
        },
        new("farmer", "customer_farm", Level: 4, OilSold: 10)
        {
            Look = new("customer_farmer"),
            Story = [Wants(Oil, 6).Gives(Wood, 10), Wants(Gasoline, 12).From(8).GivesGems(5)],
            Regular =
            [
                Wants(Oil, 4).Gives(Wood, 3),
                Wants(Gasoline, 6).From(6),
                Wants(Wood, 8),
                Wants(Gasoline, 12).From(9).Gives(Wood, 6),
                Wants(Oil, 10).Gives(Wood, 5),
                Wants(Diesel, 12).From(18),
                Wants(Stone, 8).From(10),
                Wants(Diesel, 18).And(Lubricants, 4).From(42),
            ],
            Crafted = [Wants(Fertilizer, 12), Wants(Crate, 6), Wants(Grease, 10)],
        },
        new("builder", "customer_builder", Level: 10, OilSold: 25)
        {
            Look = new("customer_builder") { Moustache = true },
            Story = [Wants(Oil, 8).Gives(Stone, 10), Wants(Wood, 12).And(Stone, 12).From(12).Gives(Metal, 8)],
            Regular =
            [
                Wants(Oil, 6).Gives(Stone, 4),
                Wants(Wood, 12),
                Wants(Stone, 12),
                Wants(Gasoline, 8).Gives(Stone, 5),
                Wants(Oil, 12).Gives(Stone, 8),
                Wants(Metal, 8).And(Wood, 8).From(15),
                Wants(Boulder, 8).From(16),
                Wants(Bitumen, 18).From(34),
            ],
            Crafted = [Wants(ConcreteBlock, 12), Wants(TinPlate, 9), Wants(Frame, 4), Wants(Asphalt, 18), Wants(LogCabin, 1).GivesGems(5)],
        },
        new("fisherman", "customer_harbour", Level: 18, OilSold: 45)
        {
            Look = new("customer_fisherman"),
            Story = [Wants(Gasoline, 10).GivesGems(5), Wants(Diesel, 24).From(20).GivesGems(10)],
            Regular =
            [
                Wants(Oil, 6),
                Wants(Gasoline, 8),
                Wants(Wood, 10),
                Wants(Gasoline, 16).From(12),
                Wants(Oil, 12).Gives(Metal, 4),
                Wants(ResourceType.Log, 8).From(14),
                Wants(Diesel, 12).From(18),
                Wants(HeavyFuelOil, 18).From(26),
            ],
            Crafted = [Wants(Crate, 8), Wants(Charcoal, 6)],
        },
        new("hotelier", "customer_motel", Level: 28, OilSold: 70)
        {
            Look = new("customer_hotelier"),
            Story = [Wants(Wood, 8).And(Gasoline, 8).GivesGems(5), Wants(HeavyFuelOil, 24).From(28).GivesGems(10)],
            Regular =
            [
                Wants(Oil, 8),
                Wants(Gasoline, 12),
                Wants(Stone, 12),
                Wants(ResourceType.Log, 8).From(14),
                Wants(Oil, 16).GivesGems(1),
                Wants(Wood, 16).And(Stone, 8),
                Wants(Diesel, 12).From(18),
                Wants(HeavyFuelOil, 18).From(26),
            ],
            Crafted = [Wants(Stool, 8), Wants(Candles, 12), Wants(Table, 4), Wants(FurnitureSet, 1).GivesGems(5)],
        },
        new("wind_engineer", "customer_wind", Level: 40, OilSold: 100)
        {
            Look = new("customer_wind_engineer"),
            Story = [Wants(Metal, 12).GivesGems(5), Wants(Lubricants, 16).From(42).GivesGems(15)],
            Regular =
            [
                Wants(Oil, 12).Gives(Metal, 4),
                Wants(Metal, 8),
                Wants(Gasoline, 16),
                Wants(Stone, 18),
                Wants(Oil, 18).Gives(Metal, 6),
                Wants(Diesel, 18).From(18),
                Wants(Bitumen, 12).From(34),
                Wants(Lubricants, 12).From(42),
            ],
            Crafted = [Wants(Grease, 15), Wants(ConcreteBlock, 16), Wants(Steel, 6)],
        },
        new("radio_operator", "customer_cape", Level: 52, OilSold: 130)
        {
            Look = new("customer_radio_operator", Hair: "hair_slick"),
            Story = [Wants(Diesel, 12).GivesGems(8), Wants(Metal, 12).And(Lubricants, 8).From(42).GivesGems(15)],
            Regular =
            [
                Wants(Oil, 12),
                Wants(Gasoline, 18),
                Wants(Diesel, 18),
                Wants(Wood, 12).And(Metal, 6),
                Wants(Oil, 24).GivesGems(2),
                Wants(Diesel, 24).And(Gasoline, 12).From(24),
                Wants(HeavyFuelOil, 24).From(26),
                Wants(Lubricants, 8).From(42),
            ],
        },
        new("mine_foreman", "customer_mine", Level: 64, OilSold: 160)
        {
            Unlock = SystemUnlockManager.MinePermit,
            Look = new("customer_mine_foreman"),
            Story = [Wants(Ore, 12).Gives(Metal, 15), Wants(Diesel, 24).And(ResourceType.Log, 12).From(28).GivesGems(15)],
            Regular =
            [
                Wants(Oil, 18).Gives(Metal, 8),
                Wants(ResourceType.Log, 12),
                Wants(Diesel, 18).Gives(Metal, 6),
                Wants(Ore, 16),
                Wants(Oil, 36).Gives(Metal, 15),
                Wants(Boulder, 12),
                Wants(HeavyFuelOil, 36).From(26),
                Wants(Lubricants, 18).From(42).GivesGems(3),
            ],
            Crafted = [Wants(Pipes, 10), Wants(RepairKit, 10), Wants(Steel, 10)],
        },
    ];
}
