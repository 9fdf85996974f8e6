/*
 * Groups the deals with the unlocked products and the cooldowns, which go by resource type and not
 * by deal.
 */
namespace Quarnby;

public sealed class MarketDealsSaveData
{
    public bool secondSlotBought;
    public List<int> unlockedProducts = []; // resource types
    public List<MarketProductCooldownSaveData> productCooldowns = [];
    public List<MarketDealSaveData> deals = [];
}
