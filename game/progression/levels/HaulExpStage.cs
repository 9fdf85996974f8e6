namespace Quarnby;

/// <summary>What hauling one thing pays experience for, once each.</summary>
[Flags]
public enum HaulExpStage : byte
{
    None = 0,
    Pickup = 1,
    Load = 2,
    Unload = 4,
    Deliver = 8,
    All = Pickup | Load | Unload | Deliver,
}
