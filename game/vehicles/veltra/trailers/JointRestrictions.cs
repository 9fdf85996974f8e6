namespace Quarnby;

/// <summary>How a trailer may move against its vehicle, kept while its joint is let go.</summary>
[Authored]
public sealed class JointRestrictions
{
    public JointMotion motionX = JointMotion.Free,
        motionY = JointMotion.Free,
        motionZ = JointMotion.Free;
    public JointMotion angularMotionX = JointMotion.Limited,
        angularMotionY = JointMotion.Free,
        angularMotionZ = JointMotion.Limited;

    public static void Reset(Joint joint) => joint.SetAllMotions(JointMotion.Free);

    public void Get(Joint joint)
    {
        (motionX, motionY, motionZ) = (joint.MotionX, joint.MotionY, joint.MotionZ);
        (angularMotionX, angularMotionY, angularMotionZ) = (joint.AngularMotionX, joint.AngularMotionY, joint.AngularMotionZ);
    }

    public void Set(Joint joint)
    {
        (joint.MotionX, joint.MotionY, joint.MotionZ) = (motionX, motionY, motionZ);
        (joint.AngularMotionX, joint.AngularMotionY, joint.AngularMotionZ) = (angularMotionX, angularMotionY, angularMotionZ);
    }
}
