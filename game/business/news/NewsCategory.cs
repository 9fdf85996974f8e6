namespace Quarnby;

public enum NewsCategory
{
    Self,
    Market,
    Rival,
    World,
    Crisis,
    Mission,
}
