namespace Quarnby;

/// <summary>The trailer park: its bays say how many trailers one may own and where they stand, and its hut sells them.</summary>
public sealed class TrailerParkingZone : Interactable
{
    private const float ClearanceForwardShift = 0.5f,
        ClearanceLift = 0.3f;

    /// <summary>Metres between trailers for which there is no bay.</summary>
    private const float OverflowStep = 5;

    private static readonly List<RayHit> Hits = new(16);
    private static readonly List<Collider> InTheWay = new(32);
    private static TrailerParkingZone? s_instance;

    public Node[] spawnPoints = [];
    public TrailerShopPanelUI? panelUI;
    public float spotOccupiedRadius = 4;

    /// <summary>By the dealership, tried in order. Without any, trailers come behind the place where its vehicles do.</summary>
    public Node[] deliveryPoints = [];
    public float autoDeliveryBackOffset = 14;

    /// <summary>Width, height and length of the room that a trailer needs.</summary>
    public Vector3 deliveryClearance = new(3.4f, 2.5f, 14);

    private Node? _dealerSpawn;
    private bool _dealerLookupDone;

    public static TrailerParkingZone? Instance => s_instance.Live;

    public int HubCapacity => spawnPoints.Length;
    public override string PromptText => Loc.GetOr("trailer_parking_prompt", "Стоянка прицепов");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.Parking);

    protected override void Created()
    {
        if (Instance is null)
            s_instance = this;
        else
            Log.Warning("[TrailerParkingZone] В сцене больше одной стоянки прицепов — используется первая.", this);
    }

    protected override void Destroyed()
    {
        if (s_instance == this)
            s_instance = null;
    }

    public override void Interact(PlayerInteraction player)
    {
        panelUI = panelUI.Live ?? Scenes.Find<TrailerShopPanelUI>(evenInactive: true);
        if (panelUI is null)
            Log.Warning("[TrailerParkingZone] panelUI не назначен.", this);
        else
            panelUI.Open();
    }

    /// <summary>The first free bay, else beside the bays; never inside a vehicle that was left there.</summary>
    public void GetSpawnPose(IReadOnlyList<GameTrailer> owned, out Vector3 position, out Quaternion rotation)
    {
        if (Array.Find(spawnPoints, bay => IsClear(bay.Position, bay.Rotation, owned)) is { } free)
        {
            (position, rotation) = (free.Position, free.Rotation);
            return;
        }
        if (spawnPoints is not [var first, ..])
        {
            position = Node.Position + (Node.Forward * OverflowStep);
            rotation = Node.Rotation;
            return;
        }
        position = first.Position + (first.Right * ((owned.Count + 1) * OverflowStep));
        rotation = first.Rotation;
        while (!IsClear(position, rotation, owned))
            position += first.Right * OverflowStep;
        position = OnGround(position);
    }

    public bool TryGetDeliveryPose(IReadOnlyList<GameTrailer> owned, out Vector3 position, out Quaternion rotation)
    {
        var (points, behind) = (deliveryPoints, 0f);
        if (points.Length == 0 && FindDealerSpawn() is { } spawn)
            (points, behind) = ([spawn], autoDeliveryBackOffset);
        foreach (var point in points)
        {
            rotation = Maths.Yaw(Maths.HeadingOf(point.Forward));
            position = OnGround(point.Position - Vector3.Transform(new(0, 0, behind), rotation));
            if (IsClear(position, rotation, owned))
                return true;
        }
        (position, rotation) = (Vector3.Zero, Quaternion.Identity);
        return false;
    }

    private Node? FindDealerSpawn()
    {
        if (_dealerLookupDone)
            return _dealerSpawn.Live;
        _dealerLookupDone = true;
        _dealerSpawn = Scenes
            .FindAll<CarDealershipTerminal>()
            .Select(static terminal => terminal.spawnPoint.Live)
            .OfType<Node>()
            .MinBy(point => Vector3.DistanceSquared(point.Position, Node.Position));
        if (_dealerSpawn is null)
            Log.Warning(
                "[TrailerParkingZone] Точка выдачи машин автосалона (CarDealershipTerminal.spawnPoint) не найдена — купленные прицепы встают на стоянку в хабе. Заполни deliveryPoints.",
                this
            );
        return _dealerSpawn;
    }

    private static Vector3 OnGround(Vector3 point)
    {
        Physics.RaycastAll(point + new Vector3(0, 3, 0), -Vector3.UnitY, Hits, 30);
        var nearest = float.MaxValue;
        foreach (var hit in Hits)
            if (hit.Body is null && hit.Distance < nearest)
                (nearest, point.Y) = (hit.Distance, hit.Point.Y + 0.05f);
        return point;
    }

    /// <summary>No trailer is near, and nothing that can move is in the way. Walls and the ground don't count.</summary>
    private bool IsClear(Vector3 position, Quaternion rotation, IReadOnlyList<GameTrailer> owned)
    {
        for (var i = 0; i < owned.Count; i++)
            if (Vector3.Distance(owned[i].Node.Position, position) <= spotOccupiedRadius)
                return false;
        var centre = position + Vector3.Transform(new(0, (deliveryClearance.Y / 2) + ClearanceLift, ClearanceForwardShift), rotation);
        Physics.OverlapBox(centre, deliveryClearance, rotation, InTheWay, layers: -1);
        var isClear = !InTheWay.Exists(static collider => collider.Body.Live is not null);
        InTheWay.Clear();
        return isClear;
    }
}
