namespace Quarnby.Engine;

// Where the node is. Metres, x right, y up, z forward; positive turns about y go right, about x look down.
public sealed partial class Node
{
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _matrix = Matrix4x4.Identity;
    private Quaternion _rotation = Quaternion.Identity;
    private bool _isPlaceStale = true;

    /// <summary>The place in the world may have changed; told again only after <see cref="Matrix"/> was read since.</summary>
    internal Signal PlaceMoved { get; } = new();

    /// <summary>Grows whenever the place in the world may have changed; compare it to notice movement.</summary>
    public int PlaceVersion { get; private set; }

    public Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            _localPosition = value;
            PlaceChanged();
        }
    }
    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            _localRotation = value;
            PlaceChanged();
        }
    }
    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            _localScale = value;
            PlaceChanged();
        }
    }

    /// <summary>Degrees about x, y and z, applied about z first, then x, then y.</summary>
    public Vector3 LocalAngles
    {
        get => Maths.AnglesOf(_localRotation);
        set => LocalRotation = Maths.FromAngles(value);
    }

    public Vector3 Position
    {
        get => Matrix.Translation;
        set => LocalPosition = Parent is { } parent ? parent.ToLocal(value) : value;
    }

    public Quaternion Rotation
    {
        get
        {
            _ = Matrix;
            return _rotation;
        }
        set => LocalRotation = Parent is { } parent ? Maths.Then(value, Quaternion.Inverse(parent.Rotation)) : value;
    }

    public Vector3 Angles
    {
        get => Maths.AnglesOf(Rotation);
        set => Rotation = Maths.FromAngles(value);
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>Size in the world along the node's own axes.</summary>
    public Vector3 Scale
    {
        get
        {
            var m = Matrix;
            return new(
                new Vector3(m.M11, m.M12, m.M13).Length(),
                new Vector3(m.M21, m.M22, m.M23).Length(),
                new Vector3(m.M31, m.M32, m.M33).Length()
            );
        }
    }

    /// <summary>From the node's space to the world's.</summary>
    public Matrix4x4 Matrix
    {
        get
        {
            if (!_isPlaceStale)
                return _matrix;
            _matrix = Matrix4x4.CreateScale(_localScale) * Matrix4x4.CreateFromQuaternion(_localRotation);
            _matrix.Translation = _localPosition;
            _rotation = _localRotation;
            if (Parent is { } parent)
            {
                _matrix *= parent.Matrix;
                _rotation = Maths.Then(_localRotation, parent._rotation);
            }
            _isPlaceStale = false;
            return _matrix;
        }
    }

    public void SetPlace(Vector3 position, Quaternion rotation)
    {
        if (Parent is { } parent)
        {
            _localPosition = parent.ToLocal(position);
            _localRotation = Maths.Then(rotation, Quaternion.Inverse(parent.Rotation));
        }
        else
            (_localPosition, _localRotation) = (position, rotation);
        PlaceChanged();
    }

    public void SetLocalPlace(Vector3 position, Quaternion rotation)
    {
        (_localPosition, _localRotation) = (position, rotation);
        PlaceChanged();
    }

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, Matrix);

    public Vector3 ToLocal(Vector3 world) => Matrix4x4.Invert(Matrix, out var inverse) ? Vector3.Transform(world, inverse) : Vector3.Zero;

    public Vector3 DirectionToLocal(Vector3 world) => Vector3.Transform(world, Quaternion.Conjugate(Rotation));

    public void LookAt(Vector3 target) => Rotation = Maths.LookRotation(target - Position);

    private void PlaceChanged()
    {
        // A stale node's descendants are stale already: nobody has read them since.
        if (_isPlaceStale)
            return;
        _isPlaceStale = true;
        PlaceVersion++;
        PlaceMoved.Raise();
        foreach (var child in _children)
            child.PlaceChanged();
    }
}
