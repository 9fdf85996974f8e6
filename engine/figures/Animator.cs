namespace Quarnby.Engine;

/// <summary>
/// Moves the figure below its node by what its parameters say. Call <see cref="Rebind"/> whenever that figure was
/// exchanged. Places are computed only for figures that something draws; states and events run always.
/// </summary>
[CallOrder(-1000)]
public sealed partial class Animator : Component
{
    private const float SwitchSeconds = 0.2f;
    private const float LongestStep = 0.25f;

    [Authored]
    private AnimatorController? _controller;
    private Rig? _rig;
    private FigureStyle? _style;
    private LayerPlayer[] _layers = [];
    private Node?[] _boneNodes = [];
    private BonePlaces? _bones;
    private Stride? _stride;
    private Reflexes? _reflexes;
    private float[] _pose = [],
        _below = [],
        _target = [],
        _last = [];
    private float _lastShare;
    private float _owed;

    /// <summary>A foot landed, a blow hit: the event's name and how much its movement counts, 0 to 1.</summary>
    public Signal<string, float> Happened { get; } = new();

    /// <summary>Raised before the bones are placed: the time to set hands, gaze and leaning for this frame.</summary>
    public Signal Posing { get; } = new();

    /// <summary>May change at any time; the figure goes over to it smoothly.</summary>
    public AnimatorController? Controller
    {
        get => _controller;
        set
        {
            if (_controller == value)
                return;
            _controller = value;
            if (_boneNodes.Length > 0)
                ResetLayers();
        }
    }

    /// <summary>How the figure below is built; none takes the figure's word for it.</summary>
    public Rig? Rig { get; set; }

    /// <summary>Factor of time; 0 freezes the figure.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Off for figures whose steps should follow the parameters "Speed" and "MotionSpeed" and not their place.</summary>
    public bool MeasuresSpeed { get; set; } = true;

    /// <summary>Places bones even when nothing draws the figure.</summary>
    public bool PosesUnseen { get; set; }

    /// <summary>People live a little faster or slower than each other.</summary>
    internal float Tempo { get; private set; } = 1;

    protected internal override void Created()
    {
        Tempo = Chance.Range(0.94f, 1.06f);
        if (_boneNodes.Length == 0)
            Rebind();
    }

    protected internal override void Activated() => _stride?.Forget();

    protected internal override void LateFrame()
    {
        MeasureStride(Time.Delta);
        Evaluate(Time.Delta * Speed, isForced: false);
    }

    /// <summary>Finds the bones of the figure that is below the node now, and begins anew.</summary>
    public void Rebind()
    {
        _boneNodes = [];
        var skin = Node.GetInChildren<FigureSkin>();
        if ((Rig ?? skin?.Rig) is not { } rig || FindHips(Node) is not { } hips)
            return;
        _style = skin?.Style;
        if (_rig != rig)
        {
            var size = rig.Layout.Size;
            _rig = rig;
            _bones = new(rig.Skeleton);
            _stride = new(rig);
            _reflexes = new(rig);
            _pose = [.. rig.Layout.Rest];
            _below = new float[size];
            _target = new float[size];
            _last = new float[size];
        }
        _boneNodes = new Node?[rig.Skeleton.Count];
        for (var i = 0; i < _boneNodes.Length; i++)
            _boneNodes[i] = i == 0 ? hips : hips.FindDeep(rig.Skeleton.Names[i]);
        FindRenderers();
        ResetLayers();
        _lastShare = 0;
        Evaluate(0, isForced: true);
    }

    /// <summary>The node of a bone, for things that hang on it; none when the figure lacks it.</summary>
    public Node? Bone(string name) =>
        _rig?.Skeleton.Find(name) is >= 0 and var bone && bone < _boneNodes.Length ? _boneNodes[bone].Live : null;

    /// <summary>Lets time pass for the figure alone, and places its bones.</summary>
    public void Update(float seconds) => Evaluate(seconds, isForced: true);

    private void ResetLayers()
    {
        if (_controller is not { } controller)
            return;
        AdoptParameters(controller);
        _pose.CopyTo(_last, 0);
        _lastShare = 1;
        _layers = new LayerPlayer[controller.Layers.Count];
        for (var i = 0; i < _layers.Length; i++)
            _layers[i] = new(this, controller.Layers[i]);
    }

    private void Evaluate(float seconds, bool isForced)
    {
        if (_stride is not { } stride || _layers.Length == 0 || _boneNodes.Length == 0)
            return;
        foreach (var layer in _layers)
            layer.Advance(seconds, _parameters);
        AdvanceStride(stride, seconds);
        _owed += seconds;
        if (!isForced && !IsPoseDue())
            return;
        ComputePose(MathF.Min(_owed, LongestStep));
        _owed = 0;
        PlaceBones();
    }

    private void MeasureStride(float seconds)
    {
        if (_stride is not { } stride)
            return;
        var assumed = MeasuresSpeed ? -1 : GetFloat("Speed") * GetFloat("MotionSpeed");
        stride.Measure(Node.Position, Node.Rotation, Size, assumed, seconds);
        SetFloat("Pace", stride.Speed);
        SetFloat("TurnRate", MathF.Abs(stride.TurnRate));
        SetFloat("Braking", -stride.Acceleration);
    }

    private void AdvanceStride(Stride stride, float seconds)
    {
        Clip? gait = null;
        foreach (var layer in _layers)
            gait = layer.Gait ?? gait;
        var before = stride.Phase;
        stride.Advance(gait, seconds);
        if (gait is null || before == stride.Phase)
            return;
        // A step backward over the border is a step all the same.
        var (from, to) = (before * gait.Length, stride.Phase * gait.Length);
        if (MathF.Abs(from - to) > gait.Length / 2)
            to += from > to ? gait.Length : -gait.Length;
        TellEvents(gait, MathF.Min(from, to), MathF.Max(from, to), 1);
    }

    private void ComputePose(float seconds)
    {
        var rig = _rig!;
        var pose = _pose.AsSpan();
        rig.Layout.Rest.CopyTo(pose);
        for (var i = 0; i < _layers.Length; i++)
        {
            _layers[i].Apply(pose, _below, _target, rig.Layout, _stride!);
            if (i == 0 && rig is HumanRig human)
                _style?.Apply(pose, human);
        }
        if (_lastShare > 0)
        {
            _lastShare = MathF.Max(0, _lastShare - (seconds / SwitchSeconds));
            rig.Layout.Mix(pose, _last, Maths.SmoothStep(0, 1, _lastShare), rig.Layout.All);
        }
        Posing.Raise();
        _reflexes!.Apply(this, _stride!, _bones!, pose, seconds, _layers[0].GroundShare());
    }

    private void PlaceBones()
    {
        var bones = _bones!;
        _rig!.Place(_pose, bones, _reflexes!.RightFooting, _reflexes.LeftFooting);
        PlaceHands(bones);
        for (var i = 0; i < _boneNodes.Length; i++)
        {
            if (_boneNodes[i] is not { IsDestroyed: false } node)
                continue;
            node.SetLocalPlace(bones.LocalPositions[i], bones.LocalRotations[i]);
            if (node.LocalScale != bones.Scales[i])
                node.LocalScale = bones.Scales[i];
        }
    }

    internal void TellEvents(Clip clip, float from, float to, float weight)
    {
        if (!Happened.IsHeard || clip.Events.Length == 0 || from >= to)
            return;
        foreach (var one in clip.Events)
        {
            // Loops come by again and again: the first time after the start of this step.
            var time = clip.Loops ? one.Time + (MathF.Ceiling((from - one.Time) / clip.Length) * clip.Length) : one.Time;
            if (time > from && time <= to)
                Happened.Raise(one.Name, weight);
        }
    }

    private static Node? FindHips(Node node) => node.Find("Hips") is { IsActive: true } hips ? hips : FindHipsBelow(node);

    private static Node? FindHipsBelow(Node node)
    {
        foreach (var child in node.Children)
            if (child is { IsDestroyed: false, IsActive: true } && FindHips(child) is { } hips)
                return hips;
        return null;
    }
}
