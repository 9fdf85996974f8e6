namespace Quarnby;

public enum LootRarity
{
    Common,
    Rare,
    Epic,
    Legendary,
    Contraband,
}
