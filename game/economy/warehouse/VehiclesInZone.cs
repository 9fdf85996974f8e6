namespace Quarnby;

/// <summary>The parts of vehicles and trailers inside a trigger, for a zone that serves one vehicle at a time.</summary>
/// <param name="serves">Vehicles that it refuses keep nobody waiting.</param>
public sealed class VehiclesInZone(Predicate<Node>? serves = null)
{
    private readonly List<Collider> _inside = [];

    public void Enter(Collider part)
    {
        // The root of what has no body may be half the world, and have some vehicle below it.
        if (part.Body is not null && (VehicleOf(part) is not null || TrailerOf(part) is not null))
            _inside.Add(part);
    }

    public void Leave(Collider part) => _inside.Remove(part);

    /// <summary>The one that is served, until all of it has left; then the one that has waited longest.</summary>
    public Node? NextAfter(Node? served)
    {
        Node? first = null;
        foreach (var part in _inside)
        {
            if (VehicleOf(part) is not { IsActiveInTree: true } vehicle || serves?.Invoke(vehicle) == false)
                continue;
            if (vehicle == served)
                return served;
            first ??= vehicle;
        }
        return first;
    }

    /// <summary>The one that the player drives; else the nearest to him on foot; else the last that came.</summary>
    public Node? OfThePlayer()
    {
        var walker = PlayerInteraction.Local is { IsSearchActive: true } player ? player.Node : null;
        (Node? Vehicle, float Distance) best = (null, float.MaxValue);
        foreach (var part in _inside)
        {
            if (VehicleOf(part) is not { IsActiveInTree: true } vehicle || serves?.Invoke(vehicle) == false)
                continue;
            if (InteractionOffers.IsLocalDriverOf(vehicle))
                return vehicle;
            var distance = walker is null ? 0 : Vector3.Distance(walker.Position, vehicle.Position);
            if (distance <= best.Distance)
                best = (vehicle, distance);
        }
        return best.Vehicle;
    }

    private static GameTrailer? TrailerOf(Collider part) => part.Node.GetInParents<GameTrailer>();

    /// <summary>A towed trailer is a part of its tractor.</summary>
    private static Node? VehicleOf(Collider part)
    {
        if (part.IsDestroyed)
            return null;
        if (TrailerOf(part) is { } trailer)
            return trailer.AttachedCargo.Live?.Node.Root;
        var root = part.Node.Root;
        return root.GetInChildren<VehicleCargo>() is not null || root.GetInChildren<VehicleOilTank>() is not null ? root : null;
    }
}
