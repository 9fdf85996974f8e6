/*
 * Tells four kinds of node apart; explicit numbers keep each value when names are reordered.
 */
namespace Quarnby;

public enum ResearchNodeKind
{
    Root = 0,
    Product = 1,
    Unlock = 2,
    Recipe = 3,
}
