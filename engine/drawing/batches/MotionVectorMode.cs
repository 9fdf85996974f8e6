/*
 * Chosen per DrawRange, so one value holds for its whole run of commands.
 */
namespace Quarnby.Engine;

public enum MotionVectorMode
{
    Camera,
    Object,
    ForceNoMotion,
}
