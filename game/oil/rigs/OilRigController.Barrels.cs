namespace Quarnby;

// The barrels around the rig.
public sealed partial class OilRigController
{
    private const float SearchRadius = 3;
    private const float BarrelHeight = 0.9f;
    private const int HighestStack = 3;
    private const float StrayCheckInterval = 1;

    private static readonly List<Collider> Near = new(24);

    private int _barrelsAround;
    private int _nextSpawnIndex;
    private double _nextStrayCheck;

    public int BarrelsAround => _barrelsAround;
    public int MaxBarrelSlots => maxBarrelsAround;
    public bool IsStorageFull => maxBarrelsAround > 0 && _barrelsAround >= maxBarrelsAround;

    /// <summary>A barrel that lay beside the rig is gone, so there is room for another.</summary>
    public void NotifyBarrelRemoved() => _barrelsAround = Math.Max(0, _barrelsAround - 1);

    /// <summary>Of this rig, and lying free.</summary>
    public Node? FindNearestGroundBarrel(Vector3 from)
    {
        Node? nearest = null;
        foreach (var place in barrelSpawnPoints)
        {
            if (place.Live is null)
                continue;
            Physics.OverlapSphere(place.Position, SearchRadius, Near);
            foreach (var collider in Near)
            {
                if (collider.Node.GetInParents<OilBarrel>() is not { } barrel || barrel.SourceRig != this || barrel.Node.Parent is not null)
                    continue;
                if (
                    nearest is null
                    || Vector3.DistanceSquared(barrel.Node.Position, from) < Vector3.DistanceSquared(nearest.Position, from)
                )
                    nearest = barrel.Node;
            }
        }
        Near.Clear();
        return nearest;
    }

    /// <summary>Takes one barrel away. Also counts one less when it is nowhere to be seen.</summary>
    public bool TryAutoCollectBarrel()
    {
        if (_barrelsAround <= 0)
            return false;
        DestroyPhysicalBarrels(1);
        NotifyBarrelRemoved();
        return true;
    }

    /// <summary>
    /// The count stays; it is the caller's. Barrels that rolled away go as well: they are counted, and could else be sold twice.
    /// </summary>
    public void DestroyPhysicalBarrels(int count)
    {
        if (count <= 0)
            return;
        foreach (var barrel in Scenes.FindAll<OilBarrel>(fits: b => b.SourceRig == this && !b.IsLoaded).Take(count))
            barrel.Node.Destroy();
    }

    public void DestroyAllPhysicalBarrels() => DestroyPhysicalBarrels(int.MaxValue);

    /// <summary>
    /// A barrel that a vehicle has shoved away, or that the sea has given back elsewhere, takes no place here any more. It lies in the
    /// world like one that was carried off.
    /// </summary>
    private void LetStraysGo()
    {
        if (Time.Now < _nextStrayCheck)
            return;
        _nextStrayCheck = Time.Now + StrayCheckInterval;
        var goods = Haulable.All;
        for (var i = 0; i < goods.Count; i++)
            if (goods[i] is OilBarrel { IsLoaded: false } barrel && barrel.SourceRig == this && !IsBesideRig(barrel.Node.Position))
                barrel.LeaveRig();
    }

    private bool IsBesideRig(Vector3 barrel)
    {
        foreach (var place in barrelSpawnPoints)
            if (place.Live is not null && Vector3.DistanceSquared(place.Position, barrel) < SearchRadius * SearchRadius)
                return true;
        return false;
    }

    private void SpawnBarrel()
    {
        if (barrelPrefab is null)
        {
            Log.Warning("[OilRigController] barrelPrefab не назначен!", this);
            return;
        }
        if (barrelSpawnPoints.Count == 0)
        {
            Log.Warning("[OilRigController] Нет точек спауна бочек!", this);
            return;
        }
        if (_barrelsAround >= maxBarrelsAround)
            return;
        var place = barrelSpawnPoints[_nextSpawnIndex % barrelSpawnPoints.Count];
        _nextSpawnIndex = (_nextSpawnIndex + 1) % barrelSpawnPoints.Count;
        var barrel = PlaceBarrel(place);
        GameSfx.Play3D("rig_barrel_spawn", place.Position, 1, 4, 30, 0.15f);
        _barrelsAround++;
        OnBarrelExtracted.Raise(this, barrel?.amount ?? UnitsPerBarrel);
    }

    private OilBarrel? PlaceBarrel(Node place)
    {
        var barrel = barrelPrefab!.Copy(position: FreeSpotAbove(place), rotation: place.Rotation).Get<OilBarrel>();
        barrel?.SetSourceRig(this);
        return barrel;
    }

    /// <summary>Stands it on what already is there, for two things in one place would fly apart.</summary>
    private static Vector3 FreeSpotAbove(Node place)
    {
        var spot = place.Position;
        for (var i = 0; i < HighestStack && Physics.TouchesSphere(spot + new Vector3(0, BarrelHeight / 2, 0), 0.25f); i++)
            spot.Y += BarrelHeight;
        return spot;
    }
}
