/*
 * Says what use a piece has; FurnitureItemData.IsBed tests for Bed.
 */
namespace Quarnby;

public enum FurnitureFunction
{
    None = 0,
    Bed = 1,
    Seat = 2,
}
