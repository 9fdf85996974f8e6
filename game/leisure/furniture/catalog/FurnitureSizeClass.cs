/*
 * Grades pieces by size; ClassForCells gives S to XL, from the cells covered.
 */
namespace Quarnby;

public enum FurnitureSizeClass
{
    S = 0,
    M = 1,
    L = 2,
    XL = 3,
    Status = 4,
}
