/*
 * Names the states of a gearbox; Park, the first, is the default value.
 */
namespace Quarnby;

public enum GearState
{
    Park,
    InReverseGear,
    Neutral,
    InForwardGear,
}
