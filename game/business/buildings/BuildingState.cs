/*
 * Stages of a building, from nothing there through construction to finished.
 */
namespace Quarnby;

public enum BuildingState
{
    Empty = 0,
    InProgress = 1,
    Built = 2,
}
