namespace Quarnby;

/// <summary>Names the levers of a crane while the player stands at them.</summary>
public sealed class YardCraneUI : Manager<YardCraneUI>
{
    public Modal help = null!;
}
