/*
 * Holds an order's positions in a list that starts empty.
 */
namespace Quarnby;

[Pending]
public sealed class CityOrder
{
    public sealed record Position(string GoodId, int Required, int Delivered);

    public List<Position> Positions { get; } = [];
}
