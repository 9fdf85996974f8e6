/*
 * Marks a draw range with its source of motion; Camera is the default value.
 */
namespace Quarnby;

public enum MotionVectorMode
{
    Camera,
    Object,
    ForceNoMotion,
}
