namespace Quarnby;

/// <summary>The ghost of one vehicle, driven or parked, with the parts that its view works.</summary>
internal sealed class GhostVehicle
{
    private const float MaxSteerDegrees = 32,
        SteersAbove = 0.5f,
        DefaultWheelBase = 2.7f,
        ShortestWheelBase = 1;

    /// <summary>Metres by which the box reaches beyond the body, around mirrors and bumpers. What only comes that far touches it.</summary>
    private const float Skin = 0.35f;

    private static readonly List<Collider> Met = [];

    private readonly List<GhostWheel> _wheels;
    private readonly BoxCollider? _body;
    private readonly float _wheelBase;
    private float _steerDeg;
    private int? _appliedPaint;

    public string ModelId { get; }
    public Node Root { get; }
    public Node? Seat { get; }
    public Node? Hitch { get; }
    public SteeringWheelController? SteeringWheel { get; }
    public GhostLamps? Lamps { get; }
    public GhostCargoRig Cargo { get; }

    /// <summary>Around all of it, without driver and cargo, in its own space.</summary>
    public Bounds Box { get; }
    public bool IsSolid => _body is { IsEnabled: true };

    private Bounds Core => Box.Grown(-Skin);

    public GhostVehicle(string modelId, Node ghost)
    {
        (ModelId, Root) = (modelId, ghost);
        Seat = ghost.GetInChildren<GhostSeat>(evenInactive: true)?.Node;
        Hitch = ghost.GetInChildren<GhostHitch>(evenInactive: true)?.Node;
        SteeringWheel = ghost.GetInChildren<SteeringWheelController>(evenInactive: true);
        Lamps = ghost.Get<GhostLamps>();
        Cargo = ghost.GetOrAdd<GhostCargoRig>();
        if (CargoPack.TryComputeLocalBounds(ghost, out var box))
            _body = MakeBody(ghost, Box = box);
        _wheels = ghost.GetAllInChildren<GhostWheel>(evenInactive: true);
        if (_wheels.Count == 0)
            _wheels = FallbackCollectWheelsByName();
        var spread = _wheels.Count > 0 ? _wheels.Max(wheel => Along(wheel.Node)) - _wheels.Min(wheel => Along(wheel.Node)) : 0;
        _wheelBase = spread > ShortestWheelBase ? spread : DefaultWheelBase;
        ghost.IsActive = false;
    }

    public void Paint(int index)
    {
        if (index != _appliedPaint)
            VehiclePaint.ApplyToRenderers(Root, index);
        _appliedPaint = index;
    }

    /// <summary>It doesn't turn solid around the player or their vehicle, which would be flung out or caught.</summary>
    public void SetSolid(bool solid)
    {
        if (solid != IsSolid)
            _body?.IsEnabled = solid && !Holds(Box, Layers.Mask("Player", "Veltra_Vehicle"));
    }

    /// <summary>Rolls and steers the wheels for this frame.</summary>
    /// <param name="speed">Metres a second, forward.</param>
    /// <param name="turnRate">Degrees a second, to the right.</param>
    /// <param name="share">Of the way to the steering that such a turn needs.</param>
    public void Drive(float speed, float turnRate, float share)
    {
        var needed = MathF.Abs(speed) > SteersAbove ? MathF.Atan(turnRate * Maths.ToRadians * _wheelBase / speed) * Maths.ToDegrees : 0;
        _steerDeg = Maths.Lerp(_steerDeg, Math.Clamp(needed, -MaxSteerDegrees, MaxSteerDegrees), share);
        foreach (var wheel in _wheels)
            wheel.Roll(speed * Time.Delta, _steerDeg);
        SteeringWheel?.Follow(_steerDeg / MaxSteerDegrees);
    }

    public bool HoldsOwnVehicle() => Holds(Core, Layers.Mask("Veltra_Vehicle"));

    /// <summary>Each lies in the other's box, seen from both: exact for vehicles that stand level.</summary>
    public bool Overlaps(GhostVehicle other) => Reaches(other) && other.Reaches(this);

    private bool Reaches(GhostVehicle other) =>
        Matrix4x4.Invert(Root.Matrix, out var toOwn) && other.Core.Through(other.Root.Matrix * toOwn).Overlaps(Core);

    private bool Holds(Bounds box, int layers)
    {
        Physics.OverlapBox(Root.ToWorld(box.Centre), Vector3.Abs(box.Size), Root.Rotation, Met, layers);
        var holds = Met.Exists(static met => met.Body?.Get<TrafficCar>() is null);
        Met.Clear();
        return holds;
    }

    private float Along(Node wheel) => Root.ToLocal(wheel.Position).Z;

    private static BoxCollider MakeBody(Node ghost, Bounds box) =>
        new Node("GhostVehicleBodyCollider", ghost) { Layer = RemoteAvatarView.GhostVehicleBodyLayer }.Add<BoxCollider>(body =>
        {
            body.Fit(box);
            body.ExcludedLayers = Layers.Mask("Traffic");
            (body.SetsOffTriggers, body.IsEnabled) = (false, false);
        });

    /// <summary>For a model whose wheels are only drawn.</summary>
    private List<GhostWheel> FallbackCollectWheelsByName()
    {
        List<Node> found = [];
        Search(Root);
        if (found.Count == 0)
            return [];
        var (front, rear) = (found.Max(Along), found.Min(Along));
        return found.ConvertAll(wheel =>
        {
            var isFront = front - rear > ShortestWheelBase && Along(wheel) >= front - GhostModelFactory.FrontAxleToleranceZ;
            return GhostModelFactory.CreateWheelPivot(wheel, Root, GhostModelFactory.CentreOf(wheel, out var radius), radius, isFront)!;
        });

        void Search(Node parent)
        {
            foreach (var node in parent.Children)
            {
                if (!IsCalled(node, "wheel") || IsCalled(node, "collider") || IsCalled(node, "steering"))
                    Search(node);
                else if (node.GetInChildren<ModelRenderer>(evenInactive: true) is not null)
                    found.Add(node);
            }
        }

        static bool IsCalled(Node node, string word) => node.Name.Contains(word, StringComparison.OrdinalIgnoreCase);
    }
}
