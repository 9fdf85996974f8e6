/*
 * Pairs a resource with a count of it, both freely writable.
 */
namespace Quarnby;

public sealed class ResourceAmountData
{
    public ResourceType type;
    public int amount;
}
