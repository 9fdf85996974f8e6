/*
 * Names where a piece belongs; one left unset counts as Floor.
 */
namespace Quarnby;

public enum FurniturePlacement
{
    Floor = 0,
    Wall = 1,
    Surface = 2,
    Ceiling = 3,
}
