/*
 * Keeps a snapshot of a joint's settings and of its node's place in the tree. GetProperties has to
 * run first, while the part is still attached and before LockPart or LoosePart overwrites the
 * motions. SetProperties then restores everything, and RestoreMotions the motions alone.
 */
namespace Quarnby;

/// <summary>How a part hangs on its vehicle, remembered so that it can be put back after it came off.</summary>
[Authored]
public sealed class Veltra_Joint
{
    private Body? _connectedBody;
    private Vector3 _anchor,
        _axis;
    private readonly JointRestrictions _motions = new();
    private float _linearLimit,
        _lowAngularLimitX,
        _highAngularLimitX,
        _angularLimitY,
        _angularLimitZ;
    private Node? _parent;
    /// <summary>
    /// Relative to the parent, so the part fits back wherever the vehicle has gone since.
    /// </summary>
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;

    public static void LockPart(Joint joint) => joint.SetAllMotions(JointMotion.Locked);

    public static void LoosePart(Joint joint) => joint.SetAllMotions(JointMotion.Free);

    public void GetProperties(Joint joint)
    {
        _connectedBody = joint.ConnectedBody;
        _anchor = joint.Anchor;
        _axis = joint.Axis;
        _motions.Get(joint);
        _linearLimit = joint.LinearLimit;
        _lowAngularLimitX = joint.LowAngularLimitX;
        _highAngularLimitX = joint.HighAngularLimitX;
        _angularLimitY = joint.AngularLimitY;
        _angularLimitZ = joint.AngularLimitZ;
        _parent = joint.Node.Parent;
        _localPosition = joint.Node.LocalPosition;
        _localRotation = joint.Node.LocalRotation;
    }

    /// <summary>Puts the part back and joins it as before. Without its vehicle it stays where it is.</summary>
    public void SetProperties(Joint joint)
    {
        // Just a destroyed parent ends it here; a null one, saved from a node without a parent,
        // goes on.
        if (_parent is { IsDestroyed: true })
            return;
        // The parent comes first, because the saved place is measured from it.
        joint.Node.SetParent(_parent, keepPlace: false);
        joint.Node.SetLocalPlace(_localPosition, _localRotation);
        joint.ConnectedBody = _connectedBody;
        joint.Anchor = _anchor;
        joint.Axis = _axis;
        _motions.Set(joint);
        joint.LinearLimit = _linearLimit;
        joint.LowAngularLimitX = _lowAngularLimitX;
        joint.HighAngularLimitX = _highAngularLimitX;
        joint.AngularLimitY = _angularLimitY;
        joint.AngularLimitZ = _angularLimitZ;
    }

    /// <summary>
    /// Undoes LockPart or LoosePart without moving the part or touching its limits.
    /// </summary>
    public void RestoreMotions(Joint joint) => _motions.Set(joint);
}
