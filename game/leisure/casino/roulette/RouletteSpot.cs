namespace Quarnby;

/// <summary>A place where a chip can lie. Its middle and size are in cells of the board, y running down from the row of the 3.</summary>
public sealed record RouletteSpot(int id, RouletteBetKind kind, int[] numbers, float cx, float cy, float w, float h)
{
    /// <summary>Bit n stands for the number n.</summary>
    public ulong mask { get; } = numbers.Aggregate(0UL, static (bits, number) => bits | (1UL << number));

    /// <summary>What each chip wins, beside coming back.</summary>
    public int payout => (36 / numbers.Length) - 1;
    public bool inside => kind < RouletteBetKind.Column;
    public bool evenMoney => kind >= RouletteBetKind.Low;

    /// <summary>It is drawn on the board; the others are lines and corners between cells.</summary>
    public bool isCell => kind == RouletteBetKind.Straight || !inside;
}
