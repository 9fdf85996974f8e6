using Jitter2.LinearMath;

namespace Quarnby.Engine;

// How mass, balance and inertia come from the shapes.
public sealed partial class Body
{
    private Vector3 _autoCentre;
    private float _slipsFrom = float.PositiveInfinity;

    /// <summary>The centre of mass from the node's origin in the node's turned, but not scaled, axes.</summary>
    internal Vector3 CentreOnNode { get; private set; }

    internal void ShapesChanged()
    {
        if (_isReweighed || Rigid is null)
            return;
        _isReweighed = true;
        Physics.Reweigh(this);
    }

    /// <summary>Finds balance and inertia anew. The library would do it only for a body of one density about its own origin.</summary>
    internal void Weigh()
    {
        _isReweighed = false;
        if (Rigid is null)
            return;
        var volume = 0f;
        var centre = Vector3.Zero;
        var girth = float.PositiveInfinity;
        var bounce = 0f;
        foreach (var collider in Colliders)
        {
            if (collider.IsTrigger)
                continue;
            bounce = MathF.Max(bounce, collider.Surface.Bounce);
            foreach (var shape in collider.WorldShapes)
            {
                shape.CalculateMassInertia(out _, out var at, out var size);
                girth = MathF.Min(girth, MathF.Cbrt(size));
                volume += size;
                centre += size * ((Vector3)at + CentreOnNode);
            }
        }
        if (volume > 0)
        {
            centre /= volume;
            _autoCentre = centre / Node.Scale;
            Rigid.SetMassInertia(InertiaAbout(centre) * (_mass / volume), _mass);
        }
        else
            Rigid.SetMassInertia(JSymmetricMatrix.Identity * (0.1f * _mass), _mass);
        Rigid.Restitution = bounce;
        _slipsFrom = IsLed ? float.PositiveInfinity : girth / 4 / Time.Step;
        Recentre((_centreOfMass ?? _autoCentre) * Node.Scale);
    }

    private JSymmetricMatrix InertiaAbout(Vector3 centre)
    {
        var inertia = JSymmetricMatrix.Zero;
        foreach (var collider in Colliders)
        {
            if (collider.IsTrigger)
                continue;
            foreach (var shape in collider.WorldShapes)
            {
                // Given about the body's old centre: back to the shape's own one, then out to that of the whole.
                shape.CalculateMassInertia(out var given, out var at, out var size);
                inertia += given - Offset(at, size) + Offset((Vector3)at + CentreOnNode - centre, size);
            }
        }
        return inertia;
    }

    private static JSymmetricMatrix Offset(JVector away, float mass) =>
        (JSymmetricMatrix.Identity * (mass * away.LengthSquared())) - (JSymmetricMatrix.Outer(away) * mass);

    private void Recentre(Vector3 centre)
    {
        if (Vector3.DistanceSquared(centre, CentreOnNode) < 1e-10f)
            return;
        var shift = Vector3.Transform(centre - CentreOnNode, (Quaternion)Rigid!.Orientation);
        CentreOnNode = centre;
        foreach (var collider in Colliders)
            collider.Recentre(centre);
        Rigid.Position += shift;
    }
}
