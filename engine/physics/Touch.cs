using Jitter2.Dynamics;

namespace Quarnby.Engine;

/// <summary>All contacts between two colliders, which may have many shapes each.</summary>
internal sealed partial class Touch
{
    /// <summary>The library stops what is fast bit by bit before it gets there. The first report holds the weight of all.</summary>
    private const int StepsToStop = 3;

    private readonly List<ArbiterKey> _keys = [];
    private readonly List<ContactPoint> _points = [];
    private Body? _spared;
    private int _stepsToBegin;

    public Collider A { get; private set; } = null!;
    public Collider B { get; private set; } = null!;
    public bool HasBegun { get; set; }

    /// <summary>What B got from A.</summary>
    public Vector3 Impulse { get; private set; }
    private Vector3 RelativeVelocity { get; set; }
    private Vector3 NextRelativeVelocity { get; set; }

    public bool Begins => !HasBegun && Impulse != Vector3.Zero && _stepsToBegin == 0 && IsPossible;
    public bool IsOver => (_keys.Count == 0 && _stepsToBegin == 0) || !IsPossible;
    public bool IsAwake => A.AttachedBody is { IsAsleep: false } || B.AttachedBody is { IsAsleep: false };

    private bool IsPossible => A.CanBeFound && B.CanBeFound;

    public void Start(Collider a, Collider b)
    {
        (A, B) = (a, b);
        RelativeVelocity = (b.AttachedBody?.VelocityBefore ?? default) - (a.AttachedBody?.VelocityBefore ?? default);
        _spared = FindSpared(a, b) ?? FindSpared(b, a);
        _stepsToBegin = _spared is null && (IsSwept(a) || IsSwept(b)) ? StepsToStop : 0;
    }

    public void Clear()
    {
        _keys.Clear();
        _points.Clear();
        A = null!;
        B = null!;
        _spared = null;
        _deepest = null;
        HasBegun = false;
        Impulse = default;
    }

    public void Add(ArbiterKey key)
    {
        if (!_keys.Contains(key))
            _keys.Add(key);
    }

    public void AddImpulses()
    {
        foreach (var key in _keys)
        {
            if (!Physics.World.GetArbiter(key.Key1, key.Key2, out var arbiter))
                continue;
            ref var data = ref arbiter.Handle.Data;
            for (var i = 0; i < 4; i++)
                if (IsUsed(data, i))
                    Impulse += ImpulseOf(ContactOf(ref data, i));
        }
    }

    /// <summary>Drops what has parted, and finds where the rest touches.</summary>
    public void Measure()
    {
        var old = _points.Count;
        for (var k = _keys.Count - 1; k >= 0; k--)
        {
            if (!Physics.World.GetArbiter(_keys[k].Key1, _keys[k].Key2, out var arbiter))
            {
                _keys.RemoveAt(k);
                continue;
            }
            NextRelativeVelocity = (Vector3)arbiter.Body2.Velocity - arbiter.Body1.Velocity;
            ref var data = ref arbiter.Handle.Data;
            for (var i = 0; i < 4; i++)
            {
                if (!IsUsed(data, i) && (HasBegun || !WasSolved(data, i)))
                    continue;
                ref var contact = ref ContactOf(ref data, i);
                _points.Add(new((Vector3)arbiter.Body1.Position + contact.RelativePosition1, contact.Normal));
            }
        }
        // Until the first report, which may come when the two have parted.
        if (HasBegun || _points.Count > old)
            _points.RemoveRange(0, old);
    }

    /// <param name="side">1 for what B is told, −1 for A.</param>
    public void Fill(Collision report, Collider own, Collider other, int side)
    {
        (report.Own, report.Other) = (own, other);
        (report.RelativeVelocity, report.Impulse) = (RelativeVelocity * -side, Impulse * side);
        report.Points.Clear();
        foreach (var point in _points)
            report.Points.Add(point with { Normal = point.Normal * side });
    }

    public void EndStep()
    {
        if (_stepsToBegin > 0)
        {
            _stepsToBegin--;
            return;
        }
        Impulse = Vector3.Zero;
        RelativeVelocity = NextRelativeVelocity;
    }

    private static Body? FindSpared(Collider thing, Collider other) =>
        thing.AttachedBody is { GivesWay: true } && other.AttachedBody is { } body && Wheels.Carry(body) ? body : null;

    private static bool IsSwept(Collider collider) => collider.AttachedBody?.Rigid is { EnableCcd: true };

    private static bool IsUsed(in ContactData data, int index) => (data.UsageMask & (ContactData.MaskContact0 << index)) != 0;

    /// <summary>Also one that stopped the two just before they touched.</summary>
    private static bool WasSolved(in ContactData data, int index) => (data.UsageMask & (ContactData.MaskContact0 << (index + 4))) != 0;

    private static ref ContactData.Contact ContactOf(ref ContactData data, int index)
    {
        switch (index)
        {
            case 0:
                return ref data.Contact0;
            case 1:
                return ref data.Contact1;
            case 2:
                return ref data.Contact2;
            default:
                return ref data.Contact3;
        }
    }

    private static Vector3 ImpulseOf(in ContactData.Contact contact) =>
        ((Vector3)contact.Normal * contact.Impulse)
        + ((Vector3)contact.Tangent1 * contact.TangentImpulse1)
        + ((Vector3)contact.Tangent2 * contact.TangentImpulse2);
}
