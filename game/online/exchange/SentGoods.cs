namespace Quarnby;

/// <summary>Goods that were sent to another player. What turns out not to have arrived comes back.</summary>
internal class SentGoods(byte eventCode) : PendingRequest
{
    private Settlement _sent = new();

    public int[] Goods => _sent.goods;

    /// <param name="restore">Gets what hasn't arrived.</param>
    /// <param name="home">Where that goes; none for the hands.</param>
    /// <returns>The deadline.</returns>
    public int Begin(int[] goods, int target, string? nick, float seconds, Action<int[]> restore, VehicleCargo? home)
    {
        var sent = new Settlement { goods = goods, pay = outcome => restore(PackPairs.Without(goods, PackPairs.Parse(outcome))) };
        var deadline = Begin(target, nick, seconds, TakeBackLate);
        sent.record = Settlements.RecordOf(Rooms.LocalPlayer!.ActorNumber, target, eventCode, deadline);
        _sent = Settlements.Instance!.Open(sent);
        return deadline;

        // A record has already told it.
        void TakeBackLate(object? answer)
        {
            if (sent.record.Length == 0)
                ReturnedGoods.TakeBack(Arrived(goods, answer), home, nick);
        }
    }

    /// <param name="answer">What the other game says; null when it said nothing.</param>
    /// <param name="tell">Gets what has arrived.</param>
    public void End(object? answer, Action<int[]> tell)
    {
        var (sent, arrived) = (_sent, Arrived(_sent.goods, answer));
        sent.tell = outcome => tell(PackPairs.Within(sent.goods, PackPairs.Parse(outcome)));
        // Only a refusal is believed: an answer may be late, and belong to an earlier request.
        if (answer is null || (arrived.Length > 0 && sent.record.Length > 0))
            Settlements.Instance!.Settle(sent, "");
        else
            Settlements.Instance!.End(sent, PackPairs.ToText(arrived));
    }

    private static int[] Arrived(int[] goods, object? answer) => answer is true ? goods : PackPairs.Within(goods, answer as int[]);
}
