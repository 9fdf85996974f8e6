/*
 * Marks a draw range with how it casts shadows; the default value is Off.
 */
namespace Quarnby;

public enum ShadowMode
{
    Off,
    On,
    TwoSided,
    ShadowsOnly,
}
