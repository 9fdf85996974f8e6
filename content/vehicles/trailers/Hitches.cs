namespace Quarnby.Content;

/// <summary>The two triggers that couple a vehicle and a trailer. They first touch when the pin is right above the coupling.</summary>
internal static class Hitches
{
    /// <summary>Wide enough to be hit with a keyboard, and so high that a hitch of the wrong class is met, and says so.</summary>
    private const float CatchWidth = 1.6f,
        CatchDepth = 0.4f,
        Top = 1.5f;
    private const float PinWidth = 0.2f,
        PinDepth = 0.1f;

    /// <summary>A tractor carries nothing itself, but whatever a trailer holds is reached through its cargo.</summary>
    public static void AddTo(Node tractor, Vector3 coupling)
    {
        Add(tractor.Find("Addons")!, coupling, CatchWidth, 0, CatchDepth);
        var cargo = new Node("Cargo", tractor).Add<VehicleCargo>();
        var trunk = new Node("Trunk", tractor) { LocalPosition = coupling };
        trunk.AddBoxTrigger(new(2.6f, 1, 1));
        trunk.Add<VehicleTrunkInteractable>(t => t.barrelCargo = cargo);
    }

    public static Veltra_TrailerAttacher AddPin(Node trailer, Vector3 pin) => Add(trailer, pin, PinWidth, -PinDepth, 0);

    private static Veltra_TrailerAttacher Add(Node parent, Vector3 at, float width, float rear, float front)
    {
        var node = new Node("Veltra_TrailerAttacher", parent) { Layer = TrailerHitchLayerGuard.HitchLayer, LocalPosition = at };
        var trigger = node.Add<BoxCollider>(static box => box.IsTrigger = true);
        trigger.Fit(VehicleParts.Solid(width, 0.3f - at.Y, Top - at.Y, rear, front));
        node.Add<TrailerHitchProbe>(static probe => probe.IsEnabled = false);
        return node.Add<Veltra_TrailerAttacher>(a => a.trigger = trigger);
    }
}
