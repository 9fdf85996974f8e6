namespace Quarnby;

public sealed partial class MarketDealManager
{
    /// <summary>What a slot holds. New deals are always sales; a purchase comes only from an older save.</summary>
    public sealed class MarketDeal
    {
        public ResourceType Product { get; init; }
        public bool IsBuy { get; init; }
        public bool IsGood { get; init; }
        public int Volume { get; init; }

        /// <summary>The price of a unit when the deal began.</summary>
        public int PriceSnapshot { get; init; }
        public int ReservedMoney { get; init; }
        public int OrdersPaid { get; init; }

        /// <summary>In percent; a video raises it once.</summary>
        public float ChanceAtStart { get; set; }
        public bool AdBoostUsed { get; set; }
        public long StartUnix
        {
            get => field = KeptMoment.Past(field);
            init;
        }
        public long EndUnix
        {
            get => field = KeptMoment.EndOfWait(field, GetDealDurationSeconds(IsGood));
            set;
        }

        /// <summary>Bought units that wait for room in the warehouse.</summary>
        public int RemainingToClaim { get; set; }

        public bool HasFinished => GameClock.UtcNowUnix >= EndUnix;
        public long RemainingSeconds => Math.Max(0, EndUnix - GameClock.UtcNowUnix);
        public bool IsWaitingClaim => RemainingToClaim > 0;
    }
}
