/*
 * Turns a table of interactions and picture names into the catalog that is loaded as a resource.
 * Make looks up each picture by name through Icons and adds a tint, so a new interaction needs
 * only a row in the table.
 */
using static Quarnby.InteractionIcon;

namespace Quarnby.Content;

/// <summary>The pictures of all that can be done in the world.</summary>
internal static class InteractionIcons
{
    /// <summary>
    /// Several interactions may share a picture, as taking and putting a barrel do, but each has
    /// one row. The compiler does not notice a missing one: an interaction without a row simply
    /// gets no entry in the catalog.
    /// </summary>
    private static readonly (InteractionIcon Icon, string Picture)[] Pictures =
    [
        (TakeBarrel, "barrel"),
        (PutBarrel, "barrel"),
        (TakeCanister, "canister"),
        (PutCanister, "canister"),
        (TakePack, "box"),
        (PutPack, "box"),
        (UnloadWarehouse, "put"),
        (OpenBuilding, "company"),
        (OpenRig, "rig"),
        (OpenRefinery, "factory"),
        (OpenWorkstation, "workshop"),
        (OpenWarehouse, "warehouse"),
        (OpenResourceWarehouse, "warehouse"),
        (OpenGarage, "car"),
        (OpenCity, "city"),
        (OpenPort, "port"),
        (OpenKennel, "kennel"),
        (OpenOffice, "office"),
        (OpenMarket, "market"),
        (OpenResearch, "research"),
        (OpenContainers, "open"),
        (Talk, "talk"),
        (Advice, "advice"),
        (Trade, "trade"),
        (Refuel, "fuel"),
        (RefuelCanister, "canister"),
        (Buy, "buy"),
        (Build, "build"),
        (InProgress, "progress"),
        (Inspect, "inspect"),
        (Locked, "lock"),
        (Blocked, "blocked"),
        (Chop, "axe"),
        (Mine, "pickaxe"),
        (Pet, "pet"),
        (Sit, "sit"),
        (Give, "give"),
        (Invite, "invite"),
        (Parking, "parking"),
        (InteractionIcon.Garage, "garage"),
        (Transfer, "truck"),
        (Fight, "fight"),
    ];

    /// <summary>
    /// Locked and Blocked are tinted with the theme's secondary text colour, and the rest stay
    /// white, which leaves a picture's own colours unchanged. The hand given as default is also the
    /// picture that the buttons in InteractionLayout begin with.
    /// </summary>
    [Resource(InteractionIconCatalog.ResourcesName)]
    private static InteractionIconCatalog Make() =>
        new()
        {
            defaultSprite = Icons.Get("hand"),
            entries =
            [
                .. Pictures.Select(static p => new InteractionIconCatalog.Entry(
                    p.Icon,
                    Icons.Get(p.Picture),
                    p.Icon is Locked or Blocked ? Theme.Text2 : Color.White
                )),
            ],
        };
}
