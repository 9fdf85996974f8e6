/*
 * Tells the kinds of roulette bet apart, as fixed numbers of one byte.
 */
namespace Quarnby;

public enum RouletteBetKind : byte
{
    Straight = 0,
    Split = 1,
    Street = 2,
    Trio = 3,
    Basket = 4,
    Corner = 5,
    SixLine = 6,
    Column = 7,
    Dozen = 8,
    Low = 9,
    Even = 10,
    Red = 11,
    Black = 12,
    Odd = 13,
    High = 14,
}
