/*
 * Names one of three axes, stored in a single byte.
 */
namespace Quarnby.Engine;

public enum Axis : byte
{
    X,
    Y,
    Z,
}
