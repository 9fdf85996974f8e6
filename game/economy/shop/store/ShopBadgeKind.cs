namespace Quarnby;

public enum ShopBadgeKind
{
    None = 0,
    Popular = 1,
    Best = 2,
    New = 3,
    Other = 4,
}
