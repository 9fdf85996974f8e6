namespace Quarnby;

public sealed partial class ContractManager
{
    /// <summary>How things stand with one customer: locked, offering, busy with one contract, or resting after it.</summary>
    public sealed class NpcRuntime(ContractNPCData data)
    {
        private readonly float _longestRestSeconds = data.LongestRestSeconds;

        public ContractNPCData Data { get; } = data;
        public bool Unlocked { get; internal set; }

        /// <summary>Where in his pool the next regular offer is looked for.</summary>
        public int OfferIndex { get; internal set; }
        public long CooldownUntilUnix
        {
            get => field = KeptMoment.EndOfWait(field, _longestRestSeconds);
            internal set;
        }
        public int CompletedCount { get; internal set; }
        public List<ContractData> Offers { get; } = [];
        public ContractRuntime? Active { get; internal set; }

        public ContractData? CurrentOffer => Offers.Count > 0 ? Offers[0] : null;
        public bool IsIdle => Unlocked && Active is null;
        public bool HasOffer => IsIdle && Offers.Count > 0;
        public bool HasActiveContract => Unlocked && Active is { Status: ContractStatus.Active };
        public int TrustLevel => TrustLevelForCount(CompletedCount);
        public long CooldownRemainingSeconds => Math.Max(0, CooldownUntilUnix - GameClock.UtcNowUnix);

        public ContractData? FindOffer(string? contractId) => Offers.Find(offer => offer.contractId == contractId);

        internal void Reset()
        {
            Unlocked = false;
            OfferIndex = 0;
            CooldownUntilUnix = 0;
            CompletedCount = 0;
            Offers.Clear();
            Active = null;
        }
    }
}
