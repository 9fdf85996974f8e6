namespace Quarnby;

// When a ghost is solid: a walker, and a vehicle that stands or crawls, but never in a safe zone.
public sealed partial class RemoteAvatarView
{
    public const int GhostBodyLayer = Layers.IgnoreRaycast,
        GhostVehicleBodyLayer = Layers.TransparentFX;

    /// <summary>Metres a second; apart from each other, so that the body doesn't come and go with every sample.</summary>
    private const float VehicleSolidOnSpeed = 3.6f,
        VehicleSolidOffSpeed = 4.6f;

    private CapsuleCollider? _charBodyCollider;

    /// <summary>What a person's body doesn't stop. Not by the table of layers: the zones of sale, pump and dealer share its layer.</summary>
    internal static int VehicleLayers => Layers.Mask("Traffic", "Veltra_Vehicle", "Veltra_WheelCollider", "Veltra_DetachablePart");

    /// <summary>Keeps the walker's body off, while a ragdoll lies in its place.</summary>
    public bool SuppressBodyCollider
    {
        get;
        set
        {
            field = value;
            UpdateCharacterBody();
        }
    }

    private void UpdateBodies()
    {
        UpdateCharacterBody();
        UpdateVehicleBody();
        UpdateParkedBody();
    }

    private void UpdateCharacterBody()
    {
        if (_charGhost.Live is not { } character)
            return;
        _charBodyCollider = _charBodyCollider.Live ?? MakeCharacterBody(character);
        _charBodyCollider.IsEnabled = IsWalking && !SuppressBodyCollider && !GhostSafeZone.Contains(character.Position);
    }

    private void UpdateVehicleBody()
    {
        if (_vehicle is not { } vehicle)
            return;
        var isSlow = vehicle.IsSolid ? NetSpeed <= VehicleSolidOffSpeed : NetSpeed < VehicleSolidOnSpeed;
        vehicle.SetSolid(isSlow && !GhostSafeZone.Contains(vehicle.Root.Position));
    }

    private void UpdateParkedBody() => _parked?.SetSolid(!GhostSafeZone.Contains(_parkedPos));

    private static CapsuleCollider MakeCharacterBody(Node character) =>
        new Node("GhostBodyCollider", character) { Layer = GhostBodyLayer }.Add<CapsuleCollider>(static body =>
        {
            (body.Centre, body.Height, body.Radius) = (new(0, 0.9f, 0), 1.8f, 0.3f);
            body.ExcludedLayers = VehicleLayers;
            (body.SetsOffTriggers, body.IsEnabled) = (false, false);
        });
}
