/*
 * Lets ore zones drop gold nuggets and keeps count of them by UTC day. NotifyNodeChopped leads to
 * TryDropGoldNugget, which pays at once if SpawnNugget cannot lay one. Nuggets that cannot be laid
 * during a load go into _nuggetsOwed, and Frame has PayOwedNuggets settle them.
 */
namespace Quarnby;

// Gold that is found in ore, a limited number of times a day.
public sealed partial class HarvestZoneController
{
    private const int SecondsPerDay = 86_400;
    private const float NuggetAside = 0.9f;

    private readonly List<GoldNuggetPickup> _nuggets = [];
    private int _nuggetsToday;
    private long _nuggetDayIndex;
    private int _nuggetsOwed;

    public static int NuggetGems => Math.Max(1, Balance.goldNuggetGems);
    public bool DropsGoldNuggets => packResourceType == ResourceType.Ore;
    public int NuggetsOnGround => _nuggets.Count(static nugget => nugget.Live is { IsAvailable: true });

    public int NuggetsToday
    {
        get
        {
            RolloverDayIfNeeded();
            return _nuggetsToday;
        }
    }

    public void NotifyNuggetCollected()
    {
        // The nugget just collected may still exist here, so it is sorted out by IsAvailable,
        // along with any that are gone.
        _nuggets.RemoveAll(static nugget => nugget.Live is not { IsAvailable: true });
        SaveSoon();
    }

    private void TryDropGoldNugget(HarvestableNode node, bool golden)
    {
        if (!DropsGoldNuggets || Balance.goldNuggetChance <= 0)
            return;
        // Reading NuggetsToday also rolls the day over, so the increment below lands on the right
        // day. A cap of zero or less means no limit.
        var isCapped = NuggetsToday >= Balance.goldNuggetDailyCap && Balance.goldNuggetDailyCap > 0;
        var chance =
            (Balance.goldNuggetChance + TalentManager.NuggetChanceBonus) * (golden ? MathF.Max(1, Balance.talentGoldVeinNuggetMult) : 1);
        if (isCapped || !Chance.Of(chance))
            return;
        _nuggetsToday++;
        var position = node.PackSpawnPosition + (node.Node.Right * NuggetAside);
        if (!SpawnNugget(position))
            GoldNuggetPickup.GrantReward(NuggetGems, position);
    }

    private bool SpawnNugget(Vector3 position)
    {
        if (
            nuggetPrefab?.Node.Copy(position: position, rotation: Maths.Yaw(Chance.Range(0f, 360))).Get<GoldNuggetPickup>()
            is not { } nugget
        )
            return false;
        nugget.Setup(this, NuggetGems);
        _nuggets.Add(nugget);
        return true;
    }

    private void PayOwedNuggets()
    {
        // GrantReward adds no gems without a wallet, so the debt waits until there is one.
        while (_nuggetsOwed > 0 && PlayerWallet.Instance is not null)
        {
            _nuggetsOwed--;
            GoldNuggetPickup.GrantReward(NuggetGems, Node.Position);
        }
    }

    private void RolloverDayIfNeeded()
    {
        // Whole days since the epoch: second 86,399 is day 0 and 86,400 is day 1. Any other day
        // resets the count, an earlier one too.
        var day = GameClock.UtcNowUnix / SecondsPerDay;
        if (day != _nuggetDayIndex)
            (_nuggetDayIndex, _nuggetsToday) = (day, 0);
    }
}
