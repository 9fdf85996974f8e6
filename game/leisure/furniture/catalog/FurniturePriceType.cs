/*
 * Decides which price of a piece counts and how it is worded.
 */
namespace Quarnby;

public enum FurniturePriceType
{
    Free = 0,
    Money = 1,
    Gems = 2,
    Set = 3,
}
