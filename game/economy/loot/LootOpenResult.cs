namespace Quarnby;

[Pending]
public sealed class LootOpenResult
{
    public List<LootDrop>? drops = [];
}
