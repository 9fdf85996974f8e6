namespace Quarnby;

/// <summary>How a part hangs on its vehicle, remembered so that it can be put back after it came off.</summary>
[Authored]
public sealed class Veltra_Joint
{
    private Body? _connectedBody;
    private Vector3 _anchor,
        _axis;
    private JointMotion _motionX,
        _motionY,
        _motionZ,
        _angularMotionX,
        _angularMotionY,
        _angularMotionZ;
    private float _linearLimit,
        _lowAngularLimitX,
        _highAngularLimitX,
        _angularLimitY,
        _angularLimitZ;
    private Node? _parent;
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;

    public static void LockPart(Joint joint) => joint.SetAllMotions(JointMotion.Locked);

    public static void LoosePart(Joint joint) => joint.SetAllMotions(JointMotion.Free);

    public void GetProperties(Joint joint)
    {
        (_connectedBody, _anchor, _axis) = (joint.ConnectedBody, joint.Anchor, joint.Axis);
        (_motionX, _motionY, _motionZ) = (joint.MotionX, joint.MotionY, joint.MotionZ);
        (_angularMotionX, _angularMotionY, _angularMotionZ) = (joint.AngularMotionX, joint.AngularMotionY, joint.AngularMotionZ);
        (_linearLimit, _lowAngularLimitX, _highAngularLimitX) = (joint.LinearLimit, joint.LowAngularLimitX, joint.HighAngularLimitX);
        (_angularLimitY, _angularLimitZ) = (joint.AngularLimitY, joint.AngularLimitZ);
        (_parent, _localPosition, _localRotation) = (joint.Node.Parent, joint.Node.LocalPosition, joint.Node.LocalRotation);
    }

    /// <summary>Puts the part back and joins it as before. Without its vehicle it stays where it is.</summary>
    public void SetProperties(Joint joint)
    {
        if (_parent is { IsDestroyed: true })
            return;
        joint.Node.SetParent(_parent, keepPlace: false);
        joint.Node.SetLocalPlace(_localPosition, _localRotation);
        (joint.ConnectedBody, joint.Anchor, joint.Axis) = (_connectedBody, _anchor, _axis);
        RestoreMotions(joint);
        (joint.LinearLimit, joint.LowAngularLimitX, joint.HighAngularLimitX) = (_linearLimit, _lowAngularLimitX, _highAngularLimitX);
        (joint.AngularLimitY, joint.AngularLimitZ) = (_angularLimitY, _angularLimitZ);
    }

    public void RestoreMotions(Joint joint)
    {
        (joint.MotionX, joint.MotionY, joint.MotionZ) = (_motionX, _motionY, _motionZ);
        (joint.AngularMotionX, joint.AngularMotionY, joint.AngularMotionZ) = (_angularMotionX, _angularMotionY, _angularMotionZ);
    }
}
