namespace Quarnby.Content;

/// <summary>What a vehicle needs to carry barrels, packs and canisters, and the back where the player loads it.</summary>
public static class CargoBed
{
    private const float BarrelRadius = 0.29f,
        CanistersBehind = 0.3f,
        Reach = 0.3f,
        Height = 1;

    public static VehicleCargo AddTo(Node vehicle, VehicleModel model) => AddTo(vehicle, model.CargoPlaces);

    /// <param name="places">Where packs stand, from the front to the rear.</param>
    public static VehicleCargo AddTo(Node vehicle, Vector3[] places)
    {
        // Without a collider of its own: one loads at the back, not wherever one touches the vehicle.
        var bed = new Node("Cargo", vehicle);
        var cargo = bed.Add<VehicleCargo>(c => c.barrelSlots = MakeSlots(bed, "Place", places));
        var canisters = bed.Add<VehicleFuelCargo>(c =>
        {
            c.canisterSlots = MakeSlots(
                bed,
                "CanisterPlace",
                [.. places.TakeLast(2).Select(static place => place - new Vector3(0, 0, BarrelRadius + CanistersBehind))]
            );
            c.canisterPrefab = Resources.Load<Node>("Cargo/Canister");
        });
        AddTrunk(vehicle, places, cargo, canisters);
        return cargo;
    }

    private static void AddTrunk(Node vehicle, Vector3[] places, VehicleCargo cargo, VehicleFuelCargo canisters)
    {
        var room = Bounds.None;
        foreach (var place in places)
            room = room.With(place);
        var trunk = new Node("Trunk", vehicle) { LocalPosition = new(room.Centre.X, room.Min.Y, room.Min.Z - BarrelRadius) };
        trunk.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Size = room.Size + new Vector3(2 * (BarrelRadius + Reach), Height, 2 * (BarrelRadius + Reach));
            box.Centre = room.Centre + new Vector3(0, Height / 2, 0) - trunk.LocalPosition;
        });
        trunk.Add<VehicleTrunkInteractable>(t => (t.barrelCargo, t.fuelCargo) = (cargo, canisters));
    }

    internal static Node[] MakeSlots(Node bed, string name, Vector3[] places) =>
        [.. places.Select((place, i) => new Node($"{name}{i + 1}", bed) { LocalPosition = place })];
}
