/*
 * Stores the six motion settings of a trailer's joint: the trailer controller reads them once on
 * creation, frees the joint while it is detached, and writes them back when a vehicle hitches it.
 */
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

    /// <summary>
    /// Changes only the joint; the stored settings stay for the next Set.
    /// </summary>
    public static void Reset(Joint joint) => joint.SetAllMotions(JointMotion.Free);

    /// <summary>
    /// Has to run before Reset frees the joint, or Free would be stored for all six and hitching
    /// would restrict nothing.
    /// </summary>
    public void Get(Joint joint)
    {
        motionX = joint.MotionX;
        motionY = joint.MotionY;
        motionZ = joint.MotionZ;
        angularMotionX = joint.AngularMotionX;
        angularMotionY = joint.AngularMotionY;
        angularMotionZ = joint.AngularMotionZ;
    }

    public void Set(Joint joint)
    {
        joint.MotionX = motionX;
        joint.MotionY = motionY;
        joint.MotionZ = motionZ;
        joint.AngularMotionX = angularMotionX;
        joint.AngularMotionY = angularMotionY;
        joint.AngularMotionZ = angularMotionZ;
    }
}
