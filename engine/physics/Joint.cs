namespace Quarnby.Engine;

/// <summary>
/// Holds this node's <see cref="Body"/> to another one, or to the world, each of six ways to move locked, limited or free.
/// The turn between the two at the moment they are joined counts as 0. Everything may be changed at any time.
/// </summary>
public sealed partial class Joint : Component
{
    [Authored]
    private Body? _connectedBody;

    [Authored]
    private Vector3 _anchor,
        _connectedAnchor;

    [Authored]
    private bool _isAnchorAutomatic = true;

    [Authored]
    private Vector3 _axis = Vector3.UnitX,
        _secondaryAxis = Vector3.UnitY;

    [Authored]
    private readonly JointMotion[] _motions = new JointMotion[6];

    [Authored]
    private float _linearLimit,
        _lowAngleX,
        _highAngleX,
        _angleY,
        _angleZ;

    /// <summary>Newtons that tear it apart.</summary>
    public float BreakForce { get; set; } = float.PositiveInfinity;

    /// <summary>The turn against the other one that counts as 0, where that isn't the one they are joined in. Set it before then.</summary>
    public Quaternion? RestTurn { get; set; }

    /// <summary>The joint broke and is gone.</summary>
    public Signal<Joint> Broke { get; } = new();

    /// <summary>Null holds it to the world. A body that goes away lets it free.</summary>
    public Body? ConnectedBody
    {
        get => _connectedBody.Live;
        set
        {
            if (_connectedBody == value)
                return;
            _connectedBody = value;
            _isRestKnown = false;
            Change();
        }
    }

    /// <summary>Where it is held, in the node's space.</summary>
    public Vector3 Anchor
    {
        get => _anchor;
        set => this.Set(ref _anchor, value)?.Change();
    }

    /// <summary>Where it is held in the other one's space, or in the world; unless it is set, where the two stand when they are joined.</summary>
    public Vector3 ConnectedAnchor
    {
        get => _connectedAnchor;
        set
        {
            _isAnchorAutomatic = false;
            this.Set(ref _connectedAnchor, value)?.Change();
        }
    }

    /// <summary>The joint's x and, roughly, y axis in the node's space.</summary>
    public Vector3 Axis
    {
        get => _axis;
        set => this.Set(ref _axis, value)?.Change();
    }
    public Vector3 SecondaryAxis
    {
        get => _secondaryAxis;
        set => this.Set(ref _secondaryAxis, value)?.Change();
    }

    public JointMotion MotionX
    {
        get => _motions[0];
        set => this.Set(ref _motions[0], value)?.Change();
    }
    public JointMotion MotionY
    {
        get => _motions[1];
        set => this.Set(ref _motions[1], value)?.Change();
    }
    public JointMotion MotionZ
    {
        get => _motions[2];
        set => this.Set(ref _motions[2], value)?.Change();
    }
    public JointMotion AngularMotionX
    {
        get => _motions[3];
        set => this.Set(ref _motions[3], value)?.Change();
    }
    public JointMotion AngularMotionY
    {
        get => _motions[4];
        set => this.Set(ref _motions[4], value)?.Change();
    }
    public JointMotion AngularMotionZ
    {
        get => _motions[5];
        set => this.Set(ref _motions[5], value)?.Change();
    }

    /// <summary>Metres either way for each limited axis.</summary>
    public float LinearLimit
    {
        get => _linearLimit;
        set => this.Set(ref _linearLimit, value)?.Change();
    }

    /// <summary>Degrees.</summary>
    public float LowAngularLimitX
    {
        get => _lowAngleX;
        set => this.Set(ref _lowAngleX, value)?.Change();
    }
    public float HighAngularLimitX
    {
        get => _highAngleX;
        set => this.Set(ref _highAngleX, value)?.Change();
    }
    public float AngularLimitY
    {
        get => _angleY;
        set => this.Set(ref _angleY, value)?.Change();
    }
    public float AngularLimitZ
    {
        get => _angleZ;
        set => this.Set(ref _angleZ, value)?.Change();
    }

    public void SetAllMotions(JointMotion motion)
    {
        Array.Fill(_motions, motion);
        Change();
    }

    /// <summary>Leaves only a turn about one axis, as for a door.</summary>
    public void MakeHinge(Vector3 axis, float fromDegrees, float toDegrees)
    {
        Array.Fill(_motions, JointMotion.Locked);
        _axis = axis;
        _lowAngleX = fromDegrees;
        _highAngleX = toDegrees;
        _motions[3] = JointMotion.Limited;
        Change();
    }

    protected internal override void Activated()
    {
        Joints.Add(this);
        Change();
    }

    protected internal override void Deactivated()
    {
        Release();
        Joints.Remove(this);
        _isRestKnown = false;
    }

    internal void Break()
    {
        Release();
        Broke.Raise(this);
        Destroy();
    }

    private void Change() => _isStale = true;
}
