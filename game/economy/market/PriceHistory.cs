namespace Quarnby;

/// <summary>The newest prices of one product; a new one pushes the oldest out.</summary>
internal sealed class PriceHistory
{
    private const int Length = ProductPriceService.HistoryLength;

    private readonly int[] _prices = new int[Length];
    private int _count,
        _head;

    public void Push(int price)
    {
        _prices[_head] = price;
        _head = (_head + 1) % Length;
        _count = Math.Min(_count + 1, Length);
    }

    /// <summary>Oldest first.</summary>
    public void AddTo(List<int> buffer)
    {
        for (var i = 0; i < _count; i++)
            buffer.Add(_prices[(_head - _count + i + Length) % Length]);
    }
}
