/*
 * Names the icon of each action, with explicit numbers and gaps between the groups, so that a new
 * value can join its group without moving others.
 */
namespace Quarnby;

/// <summary>What an action is about. Scenes hold the numbers, so they never change.</summary>
public enum InteractionIcon
{
    /// <summary>
    /// An unset promptIcon holds this, and Interactable.IconOr takes it as no choice made.
    /// </summary>
    Default = 0,

    TakeBarrel = 10,
    PutBarrel = 11,
    TakeCanister = 12,
    PutCanister = 13,
    TakePack = 14,
    PutPack = 15,
    UnloadWarehouse = 16,

    OpenBuilding = 20,
    OpenRig = 21,
    OpenRefinery = 22,
    OpenWorkstation = 23,
    OpenWarehouse = 24,
    OpenResourceWarehouse = 25,
    OpenGarage = 26,
    OpenCity = 27,
    OpenPort = 28,
    OpenKennel = 29,
    OpenOffice = 30,
    OpenMarket = 31,
    OpenResearch = 32,
    OpenContainers = 33,

    Talk = 40,
    Advice = 41,
    Trade = 42,

    Refuel = 50,
    RefuelCanister = 51,
    Buy = 52,

    Build = 60,
    InProgress = 61,
    Inspect = 62,

    Locked = 70,
    /// <summary>
    /// Also affects rank: VehicleTrunkInteractable lowers its focus priority while it shows this.
    /// </summary>
    Blocked = 71,

    Chop = 80,
    Mine = 81,

    Pet = 90,
    Sit = 91,
    Give = 92,
    Invite = 93,
    Parking = 94,
    Garage = 95,
    Transfer = 96,
    Fight = 97,
}
