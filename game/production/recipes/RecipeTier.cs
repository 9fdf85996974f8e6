/*
 * Ranks recipes; old saves index scraps by these numbers.
 */
namespace Quarnby;

public enum RecipeTier
{
    Simple,
    Craft,
    Master,
    Legendary,
}
