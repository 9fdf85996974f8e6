namespace Quarnby;

public enum BilliardGroup : byte
{
    None,
    Solids,
    Stripes,
}
