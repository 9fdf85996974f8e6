/*
 * Ranks how free an axis is; FreestAxis compares these values, so their order matters.
 */
namespace Quarnby.Engine;

public enum JointMotion : byte
{
    Locked = 0,
    Limited = 1,
    Free = 2,
}
