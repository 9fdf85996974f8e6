namespace Quarnby;

/// <summary>
/// A component on the connector's node that sends goods to other players. A save lists those that still wait for their answer as
/// held, so that quitting doesn't lose them.
/// </summary>
public interface IHasGoodsUnderWay
{
    /// <summary>One for each pack.</summary>
    IEnumerable<ResourceType> GoodsUnderWay { get; }
}
