namespace Quarnby;

public static partial class EconomyAnalytics
{
    /// <summary>One currency in one direction: what of it still waits for its other witness.</summary>
    private sealed class Flow(bool isEarn, int currency)
    {
        /// <summary>Moved in the wallet, and not explained yet.</summary>
        private long _pending;
        private double _pendingSince;
        private long _pendingFrame;

        /// <summary>Booked as unexplained so lately that an explanation still takes it back.</summary>
        private long _expired;
        private double _expiredAt;

        /// <summary>Explained, and not moved in the wallet yet.</summary>
        private long _credit;
        private double _creditUntil;

        private BucketKey Unexplained => new(isEarn, currency, currency == Chips ? Casino : Other, "");

        public void Record(long amount)
        {
            ForgetWhatLapsed();
            amount -= Take(ref _credit, amount);
            if (amount == 0)
                return;
            if (_pending == 0)
                _pendingSince = Now;
            _pending += amount;
            _pendingFrame = Time.FrameNumber;
        }

        public long TakePending(string? category, string? item, bool thisFrameOnly)
        {
            if (thisFrameOnly && _pendingFrame != Time.FrameNumber)
                return 0;
            var amount = Take(ref _pending, _pending);
            AddToBucket(KeyOf(category, item), amount);
            return amount;
        }

        public void Book(string? category, string? item, long amount)
        {
            ForgetWhatLapsed();
            var rest = amount - Take(ref _pending, amount);
            rest -= Reclaim(rest);
            if (rest > 0)
                (_credit, _creditUntil) = (_credit + rest, Now + AttributionWindowSeconds);
            AddToBucket(KeyOf(category, item), amount);
        }

        public void Tick()
        {
            ForgetWhatLapsed();
            if (Now - _pendingSince > AttributionWindowSeconds)
                Expire();
        }

        /// <summary>Before the buckets are sent: all is booked, for good.</summary>
        public void Settle()
        {
            Expire();
            _expired = 0;
        }

        private void Expire()
        {
            if (_pending == 0)
                return;
            AddToBucket(Unexplained, _pending);
            (_expired, _expiredAt, _pending) = (_expired + _pending, Now, 0);
        }

        private long Reclaim(long amount)
        {
            if (!Buckets.TryGetValue(Unexplained, out var bucket))
                return 0;
            var taken = Take(ref _expired, Math.Min(amount, bucket.Value));
            Buckets[Unexplained] = (bucket.Value - taken, bucket.Count);
            return taken;
        }

        private void ForgetWhatLapsed()
        {
            if (Now > _creditUntil)
                _credit = 0;
            if (Now - _expiredAt > ReclaimSeconds)
                _expired = 0;
        }

        private BucketKey KeyOf(string? category, string? item) =>
            new(isEarn, currency, string.IsNullOrEmpty(category) ? Other : category, item ?? "");

        private static void AddToBucket(BucketKey key, long amount)
        {
            if (amount < 1)
                return;
            Buckets.TryGetValue(key, out var bucket);
            Buckets[key] = (bucket.Value + amount, bucket.Count + 1);
        }

        private static long Take(ref long stock, long wanted)
        {
            var taken = Math.Min(stock, wanted);
            stock -= taken;
            return taken;
        }
    }
}
