namespace Quarnby.Engine;

public enum ProductKind
{
    Consumable,
    NonConsumable,
    Subscription,
}
